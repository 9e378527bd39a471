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

// A slide show for the waiting time. The player can also change the picture with buttons or by
// dragging.
class VornLayerSlideShow : public framework::ZarnBaseDialog {
 public:
  // Shows the next picture after this many seconds without a change. With 0, it never does.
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
  float m_CountTime = 0;  // seconds since the last change
};

}  // namespace ui
