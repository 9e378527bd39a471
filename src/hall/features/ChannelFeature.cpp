/*
 * Links the channel manager with the lobby, the messages and two optional screens. A click on the
 * button requests the list, a choice in the list requests a move, and the login token that follows
 * starts a new join. OnJoined then takes over the channel from the lobby's response and updates
 * whichever screens exist.
 */
#include "hall/features/ChannelFeature.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "ui/hall/channels/VornLayerChannelSelection.h"
#include "ui/hall/channels/VornLayerChannelSelectionButton.h"

namespace hall {

using social::ChannelManager;

REGISTER_CLASS(ChannelFeature, "Zarn.Vorn.Hall.ChannelFeature");

void ChannelFeature::Start() {
  Hall& hall = GetHall();
  ChannelManager& channels = m_ChannelManager;
  channels.Initialize();
  // The reason given here comes back in OnJoined, where it tells a move from other joins.
  channels.OnLoginTokenResponse = [&hall] { hall.Lobby.JoinLobbyRequest(JoinReason::ChannelMove); };
  channels.OnError.Add(this, [&hall](const std::string& text) { hall.Messages.ShowError(text); });
  channels.OnListError.Add(&hall.Messages, &HallMessages::ShowMessagePopUp);
  channels.OnStranded.Add(this,
                          [&hall](const std::string& text) { hall.Messages.ShowFatalError(text); });
  hall.Busy.Watch(channels.OnBusy);
  hall.Lobby.OnJoined.Add(this, &ChannelFeature::OnJoined);
}

void ChannelFeature::AddScreens(framework::ScreenSet& screens) {
  // Without the selection, m_Button and m_List stay empty, which is why CloseList and
  // ShowCurrentChannel test them.
  if (!data::GameConfigModel::I().IsChannelSelectionEnabled) return;
  screens.Add("CommunityHall/LayerButton/VornLayerChannelSelectionButton", framework::Shown, *this,
              &ChannelFeature::BindButton);
  screens.Add("CommunityHall/VornLayerChannelSelection", framework::Hidden | framework::Covering,
              *this, &ChannelFeature::BindList);
}

void ChannelFeature::BindButton(ui::VornLayerChannelSelectionButton& button) {
  m_Button = &button;
  GetHall().Hud.Attach(HudElement::ChannelButton, button);
  button.OnClick = {&m_ChannelManager, &ChannelManager::ChannelListRequest};
}

void ChannelFeature::BindList(ui::VornLayerChannelSelection& list) {
  m_List = &list;
  list.Init();
  list.OnClose = {this, &ChannelFeature::CloseList};
  list.OnSelectChannel = {&m_ChannelManager, &ChannelManager::ChannelMoveRequest};
  list.OnError = {&GetHall().Messages, &HallMessages::ShowError};
  // Set only together with m_List, so ShowList can use the list without a test.
  m_ChannelManager.OnChannelListResponse = {this, &ChannelFeature::ShowList};
}

void ChannelFeature::ShowList(const net::ChannelListResponse& response) {
  // The stage may have opened between the click and the answer; the list is then dropped.
  if (GetHall().Stage.IsOpen()) return;
  m_List->OnChannelListResponse(response);
}

void ChannelFeature::CloseList() {
  if (m_List && m_List->IsVisible()) m_List->DialogHide();
}

void ChannelFeature::OnJoined(JoinReason reason) {
  const auto& channel = GetHall().Lobby.Response()->ChannelInfo;
  // A response without channel details leaves the last known channel in place.
  if (channel) m_ChannelManager.CurrentChannel = *channel;
  ShowCurrentChannel();
  // After other joins there is no move to announce, and an open list stays open.
  if (reason != JoinReason::ChannelMove) return;
  GetHall().Messages.ShowMessagePopUp(data::LocalizeSystem::Get("CHANNEL_MOVED"));
  CloseList();
}

void ChannelFeature::ShowCurrentChannel() {
  if (m_Button) m_Button->UpdateCurrentChannel(m_ChannelManager.CurrentChannel);
  if (m_List) m_List->UpdateCurrentChannel(m_ChannelManager.CurrentChannel);
}

}  // namespace hall
