#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
}

namespace ui {

// The tutorial's skip button and its question, which stays until the owner ends the tutorial.
class VornLayerTutorial : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnSkipped;

  void Ask();
  void Skip() { OnSkipped(); }
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_SkipButton, m_ConfirmButton, m_CancelButton, m_ConfirmSkipPanel)

 private:
  engine::Ref<engine::Button> m_SkipButton;
  engine::Ref<engine::Button> m_ConfirmButton;
  engine::Ref<engine::Button> m_CancelButton;
  engine::Ref<engine::Object> m_ConfirmSkipPanel;
};

}  // namespace ui
