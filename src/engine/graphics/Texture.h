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

// A picture, stored as rows of 8-bit RGBA pixels from bottom to top. The pixels may be changed at
// any time. They are uploaded to the graphics device before the next use. Textures also work
// without a device.
class Texture : public Asset {
 public:
  Texture() = default;
  Texture(int width, int height);
  Texture(int width, int height, std::vector<uint8_t> pixels);

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  // Four bytes per pixel. Call Changed() after writing to them.
  std::vector<uint8_t>& Pixels() { return m_Pixels; }
  const std::vector<uint8_t>& Pixels() const { return m_Pixels; }
  void Changed() { ++m_Version; }
  uint32_t Version() const { return m_Version; }

  bool IsSmooth = true;     // interpolates when enlarged
  bool IsRepeated = false;  // repeats beyond its edges; otherwise the edge pixels continue
  bool HasMipmaps = false;

  DeviceCopy<TextureOnDevice> OnDevice;  // used by the renderer

 private:
  int m_Width = 0;
  int m_Height = 0;
  uint32_t m_Version = 1;
  std::vector<uint8_t> m_Pixels;
};

// Whether CopyTexture should be used to combine pictures. True by default; an application may turn
// it off on devices with little memory.
bool CanCopyTextures();
void SetCanCopyTextures(bool canCopy);
// Copies a whole picture to a position in another one, counted from the lower left. Throws if it
// does not fit.
void CopyTexture(const Texture& source, Texture& target, int x, int y);

// A part of a texture, for the interface and for the world.
class Sprite : public Asset {
 public:
  Shared<Texture> Picture;
  Rect Region;  // pixels from the lower left; empty: the whole texture
  // Left, bottom, right and top parts that keep their size when the sprite is stretched.
  Vector4 Border;
  bool IsHollow = false;  // nothing is visible between those parts
  Vector2 Pivot{0.5f, 0.5f};
  float PixelsPerUnit = 100;

  float Width() const;
  float Height() const;
  // The region in texture coordinates, 0..1.
  Rect UvRect() const;

  FIELDS(Picture, Region, Border, IsHollow, Pivot, PixelsPerUnit)
};

}  // namespace engine
