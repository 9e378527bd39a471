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

}  // namespace engine
