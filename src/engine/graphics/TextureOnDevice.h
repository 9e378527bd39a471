#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/Prepared.h"
#include "engine/graphics/DeviceHandle.h"
#include "engine/graphics/PictureStack.h"

namespace engine {

// The data of a texture on the graphics device.
struct TextureOnDevice {
  DeviceHandle Handle;
  DeviceHandle Frame;    // for drawing to the texture; created on first use
  uint32_t Version = 0;  // version of the texture at the last upload
  // In this version, only some rows differ from the last upload.
  uint32_t RowsVersion = 0;
  int FirstRow = 0;
  int EndRow = 0;
  int Width = 0;
  int Height = 0;
  bool IsSmooth = false;
  bool IsRepeated = false;
  bool HasMipmaps = false;
  // The pixels of a picture from a file, until somebody needs them.
  std::optional<Prepared<std::vector<uint8_t>>> FilePixels;
  // Whether the texture gives its pixels up when they have been uploaded.
  bool FreesPixels = false;
  uint32_t CheckedVersion = 0;  // the version for which IsOpaque was determined
  bool IsOpaque = false;
  std::shared_ptr<const PictureStack::Place> Place;  // where the interface finds a copy
};

// The pixels of a texture, also if they are still being decoded or were freed after the upload.
const std::vector<uint8_t>& PixelsOf(const Texture& texture);

// Uploads the pixels if they have changed, and selects the texture for drawing. Without a texture
// it selects plain white. The texture is repeated beyond its edges if it or the caller says so.
void BindTexture(int unit, const Texture* texture, bool isRepeated = false);

// Tells like Texture::Changed that pixels have changed, but only in these rows.
void RowsChanged(Texture& texture, int first, int end);

// Whether the texture has no transparent pixels. Always false for textures that are drawn on the
// device.
bool IsOpaque(const Texture& texture);

// Selects the texture as the target for drawing, and returns its frame buffer.
uint32_t DrawInto(const Texture& texture);
// Copies the content of the selected frame buffer to the pixels of the texture.
void ReadSelected(Texture& texture);

}  // namespace engine
