#pragma once

#include <cstdint>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

class Texture;

// What the graphics device has of a texture.
struct TextureOnDevice {
  DeviceHandle Handle;
  DeviceHandle Frame;    // draws into it; made when somebody does
  uint32_t Version = 0;  // The texture's version at the last upload.
  int Width = 0;
  int Height = 0;
  bool IsSmooth = false;
  bool IsRepeated = false;
  bool HasMipmaps = false;
  uint32_t CheckedVersion = 0;  // when IsOpaque was found out
  bool IsOpaque = false;
};

// Brings the device up to date with the pixels and selects the texture for drawing, white for none.
// Repeats it beyond its edges where the texture or the caller wants that.
void BindTexture(int unit, const Texture* texture, bool isRepeated = false);

// Whether nothing shows through it. Nobody knows that of what is drawn on the device.
bool IsOpaque(const Texture& texture);

// Selects the texture as the place that drawing goes to; returns its frame buffer.
uint32_t DrawInto(const Texture& texture);
// Fetches what was drawn into the selected frame buffer, as far as the texture reaches.
void ReadSelected(Texture& texture);

}  // namespace engine
