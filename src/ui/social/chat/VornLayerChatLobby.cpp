/*
 * Switches the hall's chat between the window, the small panel and the list of expressions, and
 * hands incoming messages to both message views. Opening marks the window as open at once, but
 * closing clears the mark only when HidePanel calls back, and what should follow the closing runs
 * after that. Showing or hiding the window or the list also works out the dialog's sort level
 * again. Typed text is held back by a flag that the send button's timer clears. ForCommunityHall
 * must run first, because it connects that timer and prepares both controllers.
 */
#include "ui/social/chat/VornLayerChatLobby.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Animator.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "framework/core/ZarnClassUtility.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "social/chat/VornChatMessageManager.h"
#include "ui/social/chat/ChatPanelController.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/PanelTweener.h"
#include "ui/widgets/buttons/InteractiveCooldownTextButton.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

using Chat = social::VornChatMessageManager;

REGISTER_CLASS(VornLayerChatLobby, "Zarn.Vorn.Layer.CommunityHall.VornLayerChatLobby");

void VornLayerChatLobby::ForCommunityHall() {
  m_IsChatCooldown = false;
  // Without this callback the flag would stay set after the first message, and no further one
  // could be sent.
  m_ChatCooldown->CooldownCallback = {this, &VornLayerChatLobby::StopChatCooldown};
  m_MessageField->Placeholder = data::LocalizeSystem::Get("CHAT_PLACEHOLDER");
  m_ChatPanelController->Init();
  m_ChatWindowController->Init();
  // If the window is not open, the callback runs within this call, so the small panel is shown and
  // the window hidden before the next line.
  ReturnToChatPanel();
  CloseChatExpressionPanel();
  CreateExpression(false);
}

ChatPanelController& VornLayerChatLobby::FullChatController() const {
  return *m_ChatWindowController;
}

void VornLayerChatLobby::OpenWindowPanel() {
  m_IsWindowPanelOpen = true;
  m_ChatWindowController->ShowPanel();
  SetShown(m_BesideWindow, true);
  CloseChatPanel();
  // Comes after ShowPanel, because it also works out the sort level, which depends on whether the
  // window is active.
  CloseChatExpressionPanel();
  OnOpenWindowPanel();
  GoOnTyping();
}

void VornLayerChatLobby::CloseChatWindow(engine::Callback<> onClose) {
  if (!m_IsWindowPanelOpen) return onClose();
  SetShown(m_BesideWindow, false);
  m_MessageField->EndEdit();
  m_ChatWindowController->HidePanel([self = engine::Ref(this), onClose] {
    // Cleared before onClose, so that the handler already finds the window closed and may open it
    // again.
    self->m_IsWindowPanelOpen = false;
    onClose();
  });
}

void VornLayerChatLobby::ReturnToChatPanel() {
  CloseChatWindow([self = engine::Ref(this)] {
    self->ShowChatPanel();
    self->HideWindowPanel();
  });
}

void VornLayerChatLobby::ToggleWindowPanel() {
  // While the window is still closing, the flag is true, so a press in that time asks for closing
  // again and does not reopen it.
  m_IsWindowPanelOpen ? CloseChatWindow() : OpenWindowPanel();
}

void VornLayerChatLobby::PressCloseChat() {
  // Runs the close button's own action, so this path does the same as a click on the button,
  // whatever the owner has set there.
  CloseChat->m_OnPointerClick();
}

void VornLayerChatLobby::ShowWindowPanel() {
  SetShown(m_ChatWindowController, true);
  TakePlaceAmongScreens();
}

void VornLayerChatLobby::HideWindowPanel() {
  SetShown(m_ChatWindowController, false);
  TakePlaceAmongScreens();
}

void VornLayerChatLobby::ShowChatPanel() {
  SetShown(m_ChatPanel, true);
}

void VornLayerChatLobby::CloseChatPanel() {
  SetShown(m_ChatPanel, false);
}

void VornLayerChatLobby::ShowChatExpressionPanel() {
  SetShown(m_ChatExpressionPanel, true);
  TakePlaceAmongScreens();
}

void VornLayerChatLobby::CloseChatExpressionPanel() {
  SetShown(m_ChatExpressionPanel, false);
  TakePlaceAmongScreens();
}

// The small panel is part of the display; the window and the list lie in front of it.
void VornLayerChatLobby::TakePlaceAmongScreens() {
  const bool isInFront =
      m_ChatWindowController->GetObject().IsActive() || m_ChatExpressionPanel->IsActive();
  // The exchange stores the new state and returns the old one, so the command is sent only on a
  // change. Opening the list while the window is active sends nothing, and closing the list then
  // keeps Medium until the window goes too.
  if (isInFront == std::exchange(m_IsInFront, isInFront)) return;
  using enum framework::ZarnDialogSort;
  m_System->CommandChangeSort(DialogType(), isInFront ? Medium : Low);
}

void VornLayerChatLobby::SetChatPanelTall(bool isTall) {
  for (const auto& tweener : m_Tweeners) isTall ? tweener->ToEndPoint() : tweener->ToStartPoint();
  // Each button offers the opposite state: the tall panel shows the one that makes it low.
  SetShown(m_MinChatPanelButton, isTall);
  SetShown(m_MaxChatPanelButton, !isTall);
}

void VornLayerChatLobby::TogglePanel() {
  // The trigger is chosen from the state before the flip, so the flag must change after this line.
  if (m_ChatPanelAnimator) m_ChatPanelAnimator->SetTrigger(m_SlideIn ? "IsSlideOut" : "IsSlideIn");
  m_SlideIn = !m_SlideIn;
}

void VornLayerChatLobby::ResetPanel() {
  // Cleared even in templates without an animator, so the next TogglePanel counts as sliding in.
  m_SlideIn = false;
  if (!m_ChatPanelAnimator) return;
  m_ChatPanelAnimator->SetTrigger("IsSlideOut");
  m_ChatPanelAnimator->GetObject().SetLocalPosition({-1255, 10, 0});
}

void VornLayerChatLobby::DialogHide() {
  VornLayerExpression::DialogHide();
  m_SlideIn = false;
  // Closes the list with the screen, so that it isn't still open when the screen is shown again.
  CloseChatExpressionPanel();
}

void VornLayerChatLobby::LoadUserData() {
  m_ChatWindowController->LoadUserData();
}

void VornLayerChatLobby::SetMessage(const net::ChatBroadcast& response) {
  m_ChatWindowController->CreateMessage(response);
  m_ChatPanelController->CreateMessageForChatPanel(response);
}

void VornLayerChatLobby::SetSystemMessage(const std::string& message,
                                          net::ZarnChatCategory category) {
  m_ChatWindowController->CreateMessage(message, category);
  m_ChatPanelController->CreateMessageForChatPanel(message, category);
}

void VornLayerChatLobby::SetWarningMessage(const std::string& message) {
  m_ChatWindowController->CreateWarningMessage(message);
  m_ChatPanelController->CreateWarningMessage(message);
}

void VornLayerChatLobby::SendMessage() {
  // Blank text is dropped before the cooldown check, so pressing Enter in an empty field raises no
  // toast.
  if (engine::Trim(m_MessageField->Text()).empty()) return;
  if (m_IsChatCooldown) return Toast("STILL_COOLDOWN");
  // If the manager refuses the text, it stays in the field and no cooldown starts, so the player
  // can try again at once.
  if (!Chat::I().Send(m_MessageField->Text())) return;
  m_MessageField->Clear();
  CooldownChat();
}

void VornLayerChatLobby::SubmitLine() {
  SendMessage();
  // Runs whatever SendMessage did, so the field keeps the focus after a refused or blank line too.
  m_MessageField->BeginEdit();
}

void VornLayerChatLobby::GoOnTyping() {
  // On a phone, the keyboard would cover what others have written.
  if (engine::Device::Form() == engine::FormFactor::Desktop) m_MessageField->BeginEdit();
}

// The flag also holds back the Enter key, which does not go through the button.
void VornLayerChatLobby::CooldownChat() {
  m_IsChatCooldown = true;
  m_ChatCooldown->Cooldown();
}

void VornLayerChatLobby::ChangeChannel() {
  if (!m_ChannelField) return;
  const int32_t number =
      framework::ZarnDatabaseUtility::ConvertIntFromString(m_ChannelField->Text());
  // Zero and negative numbers are ignored, and the field keeps what was typed.
  if (number > 0) Chat::I().ChangeChannelNo(number);
}

void VornLayerChatLobby::OnChangeChannel(int32_t channelNo) {
  if (m_ChannelField) m_ChannelField->SetText(engine::Format("{0}", channelNo));
}

}  // namespace ui
