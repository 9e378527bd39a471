#pragma once

#include <cstdint>
#include <vector>

#include "ui/widgets/bars/FillBarUI.h"

namespace ui {

// A bar that can be filled with different sprites.
class SpriteBarUI : public FillBarUI {
 public:
  void SetCurrentType(uint8_t spriteIndex);

  std::vector<engine::Shared<engine::Sprite>> m_CurrentSprite;
  FIELDS(BASE(FillBarUI), m_CurrentSprite)
};

}  // namespace ui
