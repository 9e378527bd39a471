#include "engine/graphics/Texture.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Texture, "Engine.Texture");
REGISTER_CLASS(engine::Sprite, "Engine.Sprite");

namespace engine {

Texture::Texture(int width, int height)
    : m_Width(width), m_Height(height), m_Pixels(std::size_t(width) * std::size_t(height) * 4) {}

float Sprite::Width() const {
  return Region.width > 0 || !Picture ? Region.width : float(Picture->Width());
}

float Sprite::Height() const {
  return Region.height > 0 || !Picture ? Region.height : float(Picture->Height());
}

Rect Sprite::UvRect() const {
  if (!Picture || Region.width <= 0 || Region.height <= 0) return {0, 0, 1, 1};
  const float width = float(Picture->Width()), height = float(Picture->Height());
  return {Region.x / width, Region.y / height, Region.width / width, Region.height / height};
}

}  // namespace engine
