/*
 * Asks for consent to voice and holds one action for the answer. Init connects the two buttons,
 * and SetDailogEnable stores the action and shows the screen. Confirming runs the action and then
 * hides the screen.
 */
#include "ui/social/voice/VornLayerVoIPConfirmation.h"

#include "engine/reflect/Describe.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(VornLayerVoIPConfirmation, "Zarn.Vorn.Layer.VornLayerVoIPConfirmation");

void VornLayerVoIPConfirmation::Init() {
  m_ConfirmBtn->SetOnPointerUp({this, &VornLayerVoIPConfirmation::OnClickConfirm});
  m_CancelBtn->SetOnPointerUp({this, &VornLayerVoIPConfirmation::OnClickCancel});
}

// A new action replaces the one from an earlier question.
void VornLayerVoIPConfirmation::SetDailogEnable(engine::Callback<> action) {
  OnClickVoiceConfirm = std::move(action);
  DialogShow();
  // Only the foremost screen has the dimmer, even if others in front are hidden.
  m_System->CommandChangeSort(DialogType(), DialogSort());
}

void VornLayerVoIPConfirmation::OnClickConfirm() {
  OnClickVoiceConfirm();
  DialogHide();
}

// The action stays stored but is not called.
void VornLayerVoIPConfirmation::OnClickCancel() {
  DialogHide();
}

}  // namespace ui
