#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class InteractivePureButton;

// Asks the player, once, to agree to voice chat.
class VornLayerVoIPConfirmation : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickVoiceConfirm;

  void Init();
  // Shows the question, and calls the action if the player agrees.
  void SetDailogEnable(engine::Callback<> action);

  FIELDS(BASE(ZarnBaseDialog), m_ConfirmBtn, m_CancelBtn)

 private:
  void OnClickConfirm();
  void OnClickCancel();

  engine::Ref<InteractivePureButton> m_ConfirmBtn;
  engine::Ref<InteractivePureButton> m_CancelBtn;
};

}  // namespace ui
