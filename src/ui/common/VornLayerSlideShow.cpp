/*
 * Moves through a fixed list of pictures by button or by time. The buttons and the AutoSlide
 * routine share m_CountTime, so a manual change also restarts the wait.
 */
#include "ui/common/VornLayerSlideShow.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/LoopingScroller.h"

namespace ui {

REGISTER_CLASS(VornLayerSlideShow, "Zarn.Vorn.Layer.VornLayerSlideShow");

void VornLayerSlideShow::OnCreate() {
  ZarnBaseDialog::OnCreate();
  // The scroller needs its contents before Refill builds the cells.
  m_ScrollRect->Contents.assign(m_SpriteArray.begin(), m_SpriteArray.end());
  m_ScrollRect->Refill();
  m_MoveLeft->OnClick.Add(this, &VornLayerSlideShow::ModeSlideLeft);
  m_MoveRight->OnClick.Add(this, &VornLayerSlideShow::MoveSlideRight);
}

void VornLayerSlideShow::StartAutoSlide(float interval) {
  StartRoutine(AutoSlide(interval));
}

void VornLayerSlideShow::ModeSlideLeft() {
  m_ScrollRect->Previous();
  m_CountTime = 0;
}

void VornLayerSlideShow::MoveSlideRight() {
  m_ScrollRect->Next();
  m_CountTime = 0;
}

engine::Routine VornLayerSlideShow::AutoSlide(float interval) {
  m_CountTime = 0;
  while (m_CountTime < interval) {
    co_await engine::NextFrame();
    // Dragging holds the count at 0, so the full interval starts after the release.
    m_CountTime = m_ScrollRect->IsDragging() ? 0 : m_CountTime + engine::Time::Delta();
    // MoveSlideRight sets the count back to 0, which keeps the loop running. An interval of 0
    // never enters it.
    if (m_CountTime >= interval) MoveSlideRight();
  }
}

}  // namespace ui
