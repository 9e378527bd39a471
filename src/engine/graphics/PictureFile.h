#pragma once

#include <string>

#include "engine/graphics/Texture.h"

namespace engine {

// The largest size that common graphics devices support. Larger pictures are refused.
inline constexpr int MaxPictureSide = 16384;

// The picture of a PNG or JPEG file. A worker decodes it; PixelsOf waits for that. None if it is
// another file or the picture is too large. The size is checked before decoding, because a small
// file can contain a huge picture.
Shared<Texture> DecodePicture(const std::string& bytes, int maxSide = MaxPictureSide);
// Also creates the folder. False if the file cannot be written.
bool SavePng(const Texture& picture, const std::string& file);

}  // namespace engine
