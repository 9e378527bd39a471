/*
 * Keeps the state of two switches, microphone and voice, and shows it in their pictures. A press
 * flips a switch at once if voice is enabled, and otherwise only after the player has agreed. Each
 * flip keeps the rule that the microphone is never on without voice, then redraws and tells the
 * listeners.
 */
#include "ui/social/voice/UIVoiceChat.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(UIVoiceChat, "Zarn.Vorn.UI.UIVoiceChat");

namespace {

// The image's object must also have a Button, because the result is dereferenced without a test.
engine::Button& ButtonOf(engine::Image& image) {
  return *image.GetObject().GetComponent<engine::Button>();
}

}  // namespace

void UIVoiceChat::OnCreate() {
  ButtonOf(*imgMicrophone).OnClick.Add(this, &UIVoiceChat::HandleSwitchMicrophone);
  ButtonOf(*imgVoice).OnClick.Add(this, &UIVoiceChat::HandleSwitchVoice);
}

void UIVoiceChat::SetIsOpenUI(bool isOpen) {
  SetShown(objContainer, isOpen);
}

void UIVoiceChat::SetStatusOpenSystem(int status) {
  if (status == 0) SetText(txtDisable, "NOT ENABLED");
  SetShown(txtDisable, status == 0);
}

void UIVoiceChat::SetStrStatus(const std::string& status) {
  SetText(txtStatus, status);
}

// This shows the given state without calling OnChangeVoiceChat, which is only for changes by the
// player.
void UIVoiceChat::SetOnConnect(Data state) {
  data = state;
  SetUI(data.isMicrophone, data.isVoice);
  SetInteracBtn(true);
  isConnection = true;
}

void UIVoiceChat::SetOnNotConnect() {
  data.SetDefault();
  SetUI(false, false);
  SetInteracBtn(false);
  SetStrStatus("");
  isConnection = false;
}

void UIVoiceChat::SetUI(bool isMicrophone, bool isVoice) {
  // The flag is the index: false takes the first sprite, true the second.
  imgMicrophone->Sprite = ElementAt(spMicrophones, isMicrophone);
  imgVoice->Sprite = ElementAt(spVoices, isVoice);
  OnSetUI(isMicrophone, isVoice);
}

void UIVoiceChat::SetInteracBtn(bool isInterac) {
  ButtonOf(*imgMicrophone).IsInteractable = isInterac;
  ButtonOf(*imgVoice).IsInteractable = isInterac;
  OnSetInteracBtn(isInterac);
}

void UIVoiceChat::ShowToggleButton(bool isShown) {
  SetShown(imgMicrophone, isShown);
  SetShown(imgVoice, isShown);
}

void UIVoiceChat::SetVoIPConfirm(Confirm confirm, engine::Callback<> callback) {
  OnVoIPConfirm = std::move(confirm);
  OnCallBackConfirm = std::move(callback);
}

void UIVoiceChat::HandleSwitchMicrophone() {
  SwitchWithConsent(&UIVoiceChat::SwitchMicrophone);
}

void UIVoiceChat::HandleSwitchVoice() {
  SwitchWithConsent(&UIVoiceChat::SwitchVoice);
}

void UIVoiceChat::SwitchWithConsent(Switch flip) {
  if (m_IsVoiceEnable) return (this->*flip)();
  // The answer may come later, when this component no longer exists. Consent does not set
  // m_IsVoiceEnable here, so the next press asks again unless the owner calls SetUpVoIPEnable.
  OnVoIPConfirm([self = engine::Ref(this), flip] {
    if (!self) return;
    (*self.*flip)();
    self->OnCallBackConfirm();
  });
}

// From both off, this turns both on. From both on, it turns off only the microphone.
void UIVoiceChat::SwitchMicrophone() {
  data.isMicrophone = !data.isMicrophone;
  if (data.isMicrophone) data.isVoice = true;
  Announce();
}

// From both on, this turns both off. Turning voice on again leaves the microphone off.
void UIVoiceChat::SwitchVoice() {
  data.isVoice = !data.isVoice;
  if (!data.isVoice) data.isMicrophone = false;
  Announce();
}

void UIVoiceChat::Announce() {
  SetUI(data.isMicrophone, data.isVoice);
  OnChangeVoiceChat(data);
}

}  // namespace ui
