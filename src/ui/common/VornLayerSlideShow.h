#pragma once

#include <vector>

#include "engine/core/Routine.h"
#include "engine/graphics/Texture.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class LoopingScroller;
}  // namespace engine

namespace ui {

// Pictures that pass by while the player waits. Buttons and a finger move them too.
class VornLayerSlideShow : public framework::ZarnBaseDialog {
 public:
  // Brings the next picture whenever nobody has moved them for so many seconds; never for 0.
  void StartAutoSlide(float interval);
  void ModeSlideLeft();
  void MoveSlideRight();

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_ScrollRect, m_SpriteArray, m_MoveLeft, m_MoveRight)

 private:
  engine::Routine AutoSlide(float interval);

  engine::Ref<engine::LoopingScroller> m_ScrollRect;
  std::vector<engine::Shared<engine::Sprite>> m_SpriteArray;
  engine::Ref<engine::Button> m_MoveLeft;
  engine::Ref<engine::Button> m_MoveRight;
  float m_CountTime = 0;  // seconds since the last move
};

}  // namespace ui
