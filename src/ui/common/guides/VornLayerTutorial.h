#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
}

namespace ui {

class HoldButton;

// The skip button of the tutorial, and its confirmation. Holding the button for a while skips
// without a confirmation. The screen stays until the owner ends the tutorial.
class VornLayerTutorial : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnSkipped;

  void Ask();
  void Skip();
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_SkipButton, m_ConfirmButton, m_CancelButton, m_ConfirmSkipPanel,
         m_HoldButton)

 private:
  engine::Ref<engine::Button> m_SkipButton;
  engine::Ref<engine::Button> m_ConfirmButton;
  engine::Ref<engine::Button> m_CancelButton;
  engine::Ref<engine::Object> m_ConfirmSkipPanel;
  engine::Ref<HoldButton> m_HoldButton;
  bool m_IsSkipped = false;
};

}  // namespace ui
