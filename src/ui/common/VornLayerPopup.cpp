#include "ui/common/VornLayerPopup.h"

#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(VornLayerPopup, "Zarn.Vorn.Layer.VornLayerPopup");

namespace {
constexpr double PhaseSeconds = 1.33;  // of coming and staying, and then of going
}

void VornLayerPopup::Show(const std::string& text, bool forcePopup) {
  DialogShow();
  m_Popup->SetActive(true);
  m_PopupText->Text = text;
  m_PopupTimer.Stop();
  if (forcePopup) {
    m_PopupAnimatior->Play("FadeIn");
  } else {
    m_PopupTimer = StartRoutine(FadeInAndOut());
  }
}

engine::Routine VornLayerPopup::FadeInAndOut() {
  m_PopupAnimatior->Play("FadeIn");
  co_await engine::Seconds(PhaseSeconds);
  m_PopupAnimatior->Play("FadeOut");
  co_await engine::Seconds(PhaseSeconds);
  DialogHide();
}

}  // namespace ui
