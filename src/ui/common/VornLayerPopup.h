#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

namespace ui {

// A short text that comes, stays for a moment and hides itself.
class VornLayerPopup : public framework::ZarnBaseDialog {
 public:
  // Replaces the text that is being shown, and begins its time anew. Forced, it stays until the
  // next one or until its owner hides the screen.
  void Show(const std::string& text, bool forcePopup);

  FIELDS(BASE(ZarnBaseDialog), m_Popup, m_PopupText, m_PopupAnimatior)

 private:
  engine::Routine FadeInAndOut();

  engine::Ref<engine::Object> m_Popup;
  engine::Ref<engine::Label> m_PopupText;
  engine::Ref<engine::Animator> m_PopupAnimatior;
  engine::RoutineHandle m_PopupTimer;
};

}  // namespace ui
