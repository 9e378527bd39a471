#pragma once

#include <cstdint>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Fields.h"

namespace engine {

struct TextureOnDevice;

// A picture, kept as 8-bit RGBA rows from the bottom up. Pixels may be written at any time; the
// graphics device gets them before the next drawing. Works the same without a device.
class Texture : public Asset {
 public:
  Texture() = default;
  Texture(int width, int height);

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  // Four bytes a pixel. Changed() tells that they were written.
  std::vector<uint8_t>& Pixels() { return m_Pixels; }
  const std::vector<uint8_t>& Pixels() const { return m_Pixels; }
  void Changed() { ++m_Version; }
  uint32_t Version() const { return m_Version; }

  bool IsSmooth = true;     // else pixels stay sharp when enlarged
  bool IsRepeated = false;  // else the edge goes on
  bool HasMipmaps = false;

  DeviceCopy<TextureOnDevice> OnDevice;  // the renderer's

 private:
  int m_Width = 0;
  int m_Height = 0;
  uint32_t m_Version = 1;
  std::vector<uint8_t> m_Pixels;
};

// Whether pictures can be put together from others, as CopyTexture does.
// True unless the application has said otherwise, as a port to a device without the memory would.
bool CanCopyTextures();
void SetCanCopyTextures(bool canCopy);
// Copies all of a picture to a place in another one, counted from the lower left. Throws where it
// does not fit.
void CopyTexture(const Texture& source, Texture& target, int x, int y);

// A part of a texture as the interface and the world show it.
class Sprite : public Asset {
 public:
  Shared<Texture> Picture;
  Rect Region;     // in pixels from the lower left; empty: all of the texture
  Vector4 Border;  // left, bottom, right, top: what keeps its size when stretched
  Vector2 Pivot{0.5f, 0.5f};
  float PixelsPerUnit = 100;

  float Width() const;
  float Height() const;
  // The region as parts of the texture, 0..1.
  Rect UvRect() const;

  FIELDS(Picture, Region, Border, Pivot, PixelsPerUnit)
};

}  // namespace engine
