#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Image.h"

namespace ui {

// An image that shows one of several sprites.
class SpriteUI : public engine::Component {
 public:
  void SetSprite(uint8_t spriteIndex);

  engine::Ref<engine::Image> m_ImageTarget;
  std::vector<engine::Shared<engine::Sprite>> m_SpriteArray;
  FIELDS(m_ImageTarget, m_SpriteArray)
};

}  // namespace ui
