#pragma once

#include <string>

#include "engine/graphics/Texture.h"

namespace engine {

// A PNG or JPEG file's bytes as a texture; none where they are no picture.
Shared<Texture> DecodePicture(const std::string& bytes);
// False where the file cannot be written.
bool SavePng(const Texture& picture, const std::string& file);

}  // namespace engine
