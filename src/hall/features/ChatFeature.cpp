/*
 * Connects the shared chat manager with the chat screen, the HUD and the side menu. Messages run
 * from the manager to the screen, while the screen's buttons come back here, because opening and
 * closing also affects the joystick and the interact button. m_IsOverRoom and m_CoversJoystick
 * hold the state that these handlers share.
 */
#include "hall/features/ChatFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/SideMenuFeature.h"
#include "net/transport/Channels.h"
#include "social/chat/VornChatMessageManager.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/chat/ChatPanelController.h"
#include "ui/social/chat/VornLayerChatLobby.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace hall {

using Chat = social::VornChatMessageManager;
using ChatScreen = ui::VornLayerChatLobby;

REGISTER_CLASS(ChatFeature, "Zarn.Vorn.Hall.ChatFeature");

void ChatFeature::Start() {
  Chat& chat = Chat::I();
  chat.Listen(net::LobbyChannel);
  chat.OnError.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
  chat.OnWarning.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
  // OnRemoving comes before the body returns to the pool, so a speech bubble is closed while its
  // avatar still exists.
  GetHall().Crowd.OnRemoving.Add(&chat.Bubbles(), &social::SpeechBubbles::Close);
}

void ChatFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerChatLobby", framework::Shown, m_LayerChatLobby,
              [this](ChatScreen& screen) {
                screen.ForCommunityHall();
                GetHall().Hud.Attach(HudElement::Chat, screen);
              });
}

void ChatFeature::Connect() {
  Screen().OnToast = {&GetHall().Messages, &HallMessages::ShowMessagePopUp};
  ConnectManager();
  ConnectWindow();
  ConnectExpressions();
}

void ChatFeature::Stop() {
  // The manager is shared and not owned by this feature, so it is reset explicitly.
  Chat::I().Reset();
}

void ChatFeature::ConnectManager() {
  Chat& chat = Chat::I();
  ChatScreen* screen = &Screen();
  chat.OnMessage.Add(screen, &ChatScreen::SetMessage);
  chat.OnSystemMessage.Add(screen, &ChatScreen::SetSystemMessage);
  // Warnings go two ways: to the pop-up set in Start and into the chat itself.
  chat.OnWarning.Add(screen, &ChatScreen::SetWarningMessage);
  chat.OnMegaphoneSpent.Add(screen, &ChatScreen::LoadUserData);
  chat.OnChangeChannel.Add(screen, &ChatScreen::OnChangeChannel);
}

void ChatFeature::ConnectWindow() {
  HallHud& hud = GetHall().Hud;
  Screen().OpenChat->SetOnPointerUp({this, &ChatFeature::OpenWindow});
  Screen().CloseChat->SetOnPointerUp({this, &ChatFeature::OnCloseChat});
  Screen().OnOpenWindowPanel = [&hud] { hud.OnCloseBoards(); };
  Screen().FullChatController().OnRequestChangeDpadInteractable = {this,
                                                                   &ChatFeature::OnJoystickWanted};
  // The HUD gets a function and not a value, so it sees the present state whenever it asks.
  hud.KeepJoystickAwayWhile([self = engine::Ref(this)] { return self->m_CoversJoystick; });
  // The invite board opens in the same place as the chat window.
  social::PartySetupManager::I().OnUserOpenInviteBoardResponse.Add(this, [this](const auto&) {
    // Over a room, OnCloseChat toggles the window, so without this test a closed one could open.
    if (Screen().IsWindowPanelOpen()) OnCloseChat();
  });
}

void ChatFeature::ConnectExpressions() {
  using List = ui::ChatPanelController;
  // Pairs each menu button with the page it opens; one loop then claims them all.
  const std::pair<ui::MenuButton, void (List::*)()> pages[] = {
      {ui::MenuButton::Emote, &List::EmotionPanel},
      {ui::MenuButton::Gesture, &List::ActionPanel},
      {ui::MenuButton::QuickMessage, &List::PresetPanel}};
  for (const auto& [button, showPage] : pages) {
    GetHall().Get<SideMenuFeature>().Menu().Claim(button, [self = engine::Ref(this), showPage] {
      // Hidden while the expressions are open; CloseExpressions shows it again.
      self->GetHall().Hud.SetShown(HudElement::HideOverlay, false);
      (self->Screen().ChatExpressionController().*showPage)();
      self->Screen().ShowChatExpressionPanel();
    });
  }
  Screen().CloseEmote->SetOnPointerUp({this, &ChatFeature::CloseExpressions});
  Screen().OnExpressionGameplay = {this, &ChatFeature::CloseExpressions};
  GetHall().Hud.OnCloseBoards.Add(&Screen(), &ChatScreen::CloseChatExpressionPanel);
}

void ChatFeature::ShowOverRoom(bool isOverRoom) {
  // Set before anything else, because OnCloseChat chooses its way by it.
  m_IsOverRoom = isOverRoom;
  if (!isOverRoom) return Screen().ReturnToChatPanel();
  Screen().CloseChatPanel();
  Screen().ShowWindowPanel();
  GetHall().Hud.SetShown(HudElement::Chat, true);
}

void ChatFeature::OpenWindow() {
  GetHall().Hud.SetInteractButton(false);
  Screen().OpenWindowPanel();
}

void ChatFeature::OnCloseChat() {
  // Over a room, the window is only toggled, and the interact button is left alone.
  if (m_IsOverRoom) return Screen().ToggleWindowPanel();
  GetHall().Hud.SetInteractButton(true);
  Screen().ReturnToChatPanel();
}

void ChatFeature::OnJoystickWanted(bool isWanted) {
  // Stored first, so that the function given to the HUD already answers correctly during the call
  // below.
  m_CoversJoystick = !isWanted;
  HallHud& hud = GetHall().Hud;
  isWanted ? hud.ShowNavigationController() : hud.HideNavigationController();
}

void ChatFeature::CloseExpressions() {
  GetHall().Hud.SetInteractButton(true);
  Screen().CloseChatExpressionPanel();
  GetHall().Hud.SetShown(HudElement::HideOverlay, true);
}

}  // namespace hall
