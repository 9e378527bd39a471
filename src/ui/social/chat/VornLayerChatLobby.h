#pragma once

#include "net/protocol/social/ChatRecords.h"
#include "ui/social/chat/VornLayerExpression.h"

namespace engine {
class Animator;
class InputField;
}  // namespace engine

namespace ui {

class InteractiveCooldownTextButton;
class InteractivePureButton;
class PanelTweener;

// The chat in the hall: a window for reading and writing, a small panel with the last messages
// while the window is closed, and the list of expressions.
class VornLayerChatLobby : public VornLayerExpression {
 public:
  // The owner sets the actions of these buttons.
  engine::Ref<InteractivePureButton> OpenChat;
  engine::Ref<InteractivePureButton> CloseChat;
  engine::Ref<InteractivePureButton> CloseEmote;
  engine::Callback<> OnOpenWindowPanel;
  engine::Callback<> OnHandleSwitchMicrophone;
  engine::Callback<> OnHandleSwitchVoice;

  void ForCommunityHall();
  ChatPanelController& FullChatController() const;

  // True from the start of opening until the window has closed completely.
  bool IsWindowPanelOpen() const { return m_IsWindowPanelOpen; }
  void OpenWindowPanel();
  // The callback is called when the window has closed, or at once if it was not open.
  void CloseChatWindow(engine::Callback<> onClose = nullptr);
  // Closes the window, and then shows the small panel.
  void ReturnToChatPanel();
  void ToggleWindowPanel();
  // These show and hide a part without an animation.
  void ShowWindowPanel();
  void HideWindowPanel();
  void ShowChatPanel();
  void CloseChatPanel();
  void ShowChatExpressionPanel();
  void CloseChatExpressionPanel();
  // Makes the small panel low or tall. The elements above it move too.
  void SetChatPanelTall(bool isTall);
  // For templates that move the small panel with an animator.
  void TogglePanel();
  void ResetPanel();

  void LoadUserData();
  void SetMessage(const net::ChatBroadcast& response);
  void SetSystemMessage(const std::string& message, net::ZarnChatCategory category);
  void SetWarningMessage(const std::string& message);

  // Sends the typed text, and starts the cooldown of the send button.
  void SendMessage();
  void SubmitLine();  // the same with the Enter key, and the typing goes on
  void GoOnTyping();  // only on a computer
  void ChangeChannel();
  void OnChangeChannel(int32_t channelNo);

  void DialogHide() override;

  FIELDS(BASE(VornLayerExpression), m_ChatExpressionPanel, m_ChatPanelController, m_ChatPanel,
         m_MessageField, m_ChannelField, m_ChatWindowController, m_ChatPanelAnimator,
         m_ChatCooldown, m_MinChatPanelButton, m_MaxChatPanelButton, OpenChat, CloseChat,
         CloseEmote, m_BesideWindow, m_Tweeners)
  using Self = VornLayerChatLobby;
  OPERATIONS(&Self::SendMessage, &Self::SubmitLine, &Self::GoOnTyping, &Self::ChangeChannel,
             &Self::ToggleWindowPanel, &Self::TogglePanel, &Self::ResetPanel,
             &Self::SetChatPanelTall, &Self::PressCloseChat, &Self::SwitchMicrophone,
             &Self::SwitchVoice)

 protected:
  void CloseExpressionList() override { CloseChatExpressionPanel(); }

 private:
  void TakePlaceAmongScreens();
  void CooldownChat();
  void StopChatCooldown() { m_IsChatCooldown = false; }
  void PressCloseChat();
  void SwitchMicrophone() { OnHandleSwitchMicrophone(); }
  void SwitchVoice() { OnHandleSwitchVoice(); }

  engine::Ref<engine::Object> m_ChatExpressionPanel;
  engine::Ref<ChatPanelController> m_ChatPanelController;
  engine::Ref<engine::Object> m_ChatPanel;
  engine::Ref<engine::InputField> m_MessageField;
  engine::Ref<engine::InputField> m_ChannelField;
  engine::Ref<ChatPanelController> m_ChatWindowController;
  engine::Ref<engine::Animator> m_ChatPanelAnimator;
  engine::Ref<InteractiveCooldownTextButton> m_ChatCooldown;
  engine::Ref<engine::Object> m_MinChatPanelButton;
  engine::Ref<engine::Object> m_MaxChatPanelButton;
  engine::Ref<engine::Object> m_BesideWindow;         // takes the taps outside of the open window
  std::vector<engine::Ref<PanelTweener>> m_Tweeners;  // their end points are for the tall panel
  bool m_IsWindowPanelOpen = false;
  bool m_IsChatCooldown = false;
  bool m_IsInFront = false;
  bool m_SlideIn = false;
};

}  // namespace ui
