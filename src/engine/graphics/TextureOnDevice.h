#pragma once

#include <cstdint>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

class Texture;

// What the graphics device has of a texture.
struct TextureOnDevice {
  DeviceHandle Handle;
  uint32_t Version = 0;  // of the pixels that it has
  int Width = 0;
  int Height = 0;
};

// Brings the device up to date with the pixels and selects the texture for drawing, white for none.
void BindTexture(int unit, const Texture* texture);

}  // namespace engine
