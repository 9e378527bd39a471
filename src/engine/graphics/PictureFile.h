#pragma once

#include <string>

#include "engine/graphics/Texture.h"

namespace engine {

// No honest picture is larger, and no graphics device takes more.
inline constexpr int MaxPictureSide = 16384;

// A PNG or JPEG file's bytes as a texture; none where they are no such picture, or a larger one.
// The size is checked before anything is unpacked, since a small file can hold a huge picture.
Shared<Texture> DecodePicture(const std::string& bytes, int maxSide = MaxPictureSide);
// False where the file cannot be written.
bool SavePng(const Texture& picture, const std::string& file);

}  // namespace engine
