/*
 * Holds pictures in memory, copies one into another, and works out the size and texture
 * coordinates of sprites. Nothing is uploaded here: CopyTexture only raises the target's version,
 * which marks its copy on the device as outdated.
 */
#include "engine/graphics/Texture.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Application.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Texture, "Engine.Texture");
REGISTER_CLASS(engine::Sprite, "Engine.Sprite");

namespace engine {
namespace {

struct TextureCopying {
  bool IsPossible = true;
};

}  // namespace

bool CanCopyTextures() {
  return Local<TextureCopying>().IsPossible;
}

void SetCanCopyTextures(bool canCopy) {
  Local<TextureCopying>().IsPossible = canCopy;
}

// The pixels start as zeros, which is transparent black.
Texture::Texture(int width, int height)
    : Texture(width, height, std::vector<uint8_t>(std::size_t(width) * std::size_t(height) * 4)) {}

Texture::Texture(int width, int height, std::vector<uint8_t> pixels)
    : m_Width(width), m_Height(height), m_Pixels(std::move(pixels)) {}

void CopyTexture(const Texture& source, Texture& target, int x, int y) {
  // Checked before the first write, so the target is unchanged if this throws.
  if (x < 0 || y < 0 || x + source.Width() > target.Width() ||
      y + source.Height() > target.Height()) {
    throw std::out_of_range("the picture " + source.Path() + " does not fit there");
  }
  const auto start = PixelsOf(source).begin();
  const std::ptrdiff_t line = source.Width() * 4;
  for (int row = 0; row < source.Height(); ++row) {
    // At x 2, y 1 in a target 8 pixels wide, the first row goes to byte (1 * 8 + 2) * 4 = 40.
    std::copy_n(start + row * line, line,
                target.Pixels().begin() + ((y + row) * target.Width() + x) * 4);
  }
  target.Changed();
}

float Sprite::Width() const {
  return Region.width > 0 || !Picture ? Region.width : float(Picture->Width());
}

float Sprite::Height() const {
  return Region.height > 0 || !Picture ? Region.height : float(Picture->Height());
}

Rect Sprite::UvRect() const {
  // If either side is empty, the whole texture is used. Otherwise x 64 and width 64 in a picture
  // 256 wide both become 0.25.
  if (!Picture || Region.width <= 0 || Region.height <= 0) return {0, 0, 1, 1};
  const float width = float(Picture->Width()), height = float(Picture->Height());
  return {Region.x / width, Region.y / height, Region.width / width, Region.height / height};
}

}  // namespace engine
