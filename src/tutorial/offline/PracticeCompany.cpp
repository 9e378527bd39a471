/*
 * Joins the managers for the party, friends, mail and profiles to the screens of an offline
 * session. The constructor only requests the screens and listens for what may happen during
 * loading; Connect sets the callbacks once the screens exist. Errors, messages and busy states end
 * up in the session's notices. When it is unclear what the player owns, the lobby is joined again,
 * and its answer renews the inventory and the money.
 */
#include "tutorial/offline/PracticeCompany.h"

#include "battle/client/BattleLink.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "hall/LobbyConnection.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "online/presence/LobbyPresence.h"
#include "social/party/PartySetupManager.h"
#include "tutorial/offline/OfflineSession.h"
#include "ui/common/guides/VornLayerScreenGuideBanner.h"
#include "ui/hall/training/VornLayerPracticeBar.h"
#include "ui/progression/mail/SendMailWiring.h"
#include "ui/progression/mail/VornLayerSendMail.h"
#include "ui/social/behaviour/VornLayerBehaviorRating.h"
#include "ui/social/friends/FriendScreenWiring.h"
#include "ui/social/friends/VornLayerCommunityHallFriendList.h"
#include "ui/social/invites/VornLayerInviteBoard.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"
#include "ui/social/profile/VornLayerPlayerProfile.h"

namespace tutorial {

using battleground::NoticesHud;
using framework::Hidden;
using social::PartySetupManager;
using Board = ui::VornLayerInviteBoard;
using Panel = ui::VornLayerPartyCommunityHall;

// The Refs to the screens are still empty here, so nothing in the constructor may use them. The
// party's errors and busy states are connected at once, but its messages wait for Connect.
PracticeCompany::PracticeCompany(OfflineSession& session) : m_Session(session) {
  PartySetupManager& party = PartySetupManager::I();
  party.OnError.Add(&session.Notices, &NoticesHud::Toast);
  party.OnBusy.Add(&session.Notices, &NoticesHud::SetBusy);
  // Listening starts before loading, so players who join the lobby in the meantime are remembered
  // as well.
  battle::client::Listen<net::Lobby::Manager>(net::Lobby::MessageId::JoinLobbyBroadcast, this,
                                              &PracticeCompany::OnJoinLobbyBroadcast);
  // The lobby cancels the search of a player whose connection breaks.
  battle::client::ClientModule()->OnConnectionLost.Add(
      this, [](int) { PartySetupManager::I().SetFindMatchState(social::FindMatchState::Idle); });

  m_Voice.OnMessage = {&session.Notices, &NoticesHud::Toast};
  m_Voice.AddScreens(session.Screens);
  m_Voice.AddButtonsAside(session.Screens, [] { return true; });
  // Later screens lie in front of earlier ones. The mail and the profile belong to the friend
  // list, and the rating is opened from the profile, so they follow in that order.
  session.Screens.Add("CommunityHall/VornLayerPartyCommunityHall", Hidden, m_PartyCommunityHall);
  session.Screens.Add("BattleGround/VornLayerPracticeBar", Hidden, m_Bar);
  session.Screens.Add("PartyBoard/VornLayerInviteBoard", Hidden, m_LayerInviteBoard);
  session.Screens.Add("CommunityHall/VornLayerCommunityHallFriendList", Hidden,
                      m_LayerCommunityHallFriendList);
  session.Screens.Add("CommunityHall/VornLayerSendMail", Hidden, m_LayerSendMail);
  session.Screens.Add("CommunityHall/VornLayerPlayerProfile", Hidden, m_LayerPlayerProfile);
  session.Screens.Add("CommunityHall/VornLayerBehaviorRating", Hidden, m_LayerBehaviorRating,
                      &ui::VornLayerBehaviorRating::Init);
}

// Call this only when all screens are ready, because the steps below use them without a check.
void PracticeCompany::Connect() {
  using namespace battleground;
  ConnectPanel();
  ConnectInvitations();
  ConnectFriends();
  ConnectMail();
  ConnectProfiles();
  m_Bar->OnCommunityHall = [this] { OnSwitchToCommunityHall(); };
  m_Session.Visibility.ShowUnless(*m_PartyCommunityHall, OutOfMatch | HudHidden);
  m_Session.Visibility.ShowUnless(*m_Bar, OutOfMatch | HudHidden);
  // The listener must be added first, or the missed messages would not reach the notices.
  PartySetupManager::I().OnMessage.Add(&m_Session.Notices, &NoticesHud::Toast);
  PartySetupManager::I().TellMissedMessages();
}

void PracticeCompany::ConnectPanel() {
  PartySetupManager& party = PartySetupManager::I();
  Panel* panel = m_PartyCommunityHall.Get();
  panel->Init();
  // This call shows the present state of the party, and the listener below repeats it after each
  // change.
  panel->SwitchUiToOffline();
  party.OnAnyChange(panel, [panel] { panel->SwitchUiToOffline(); });
  panel->OnOpenInviteBoardRequest.Add(&party, &PartySetupManager::OpenInviteBoard);
  panel->OnSwitchToCommunityHall.Add(this, [this] { OnSwitchToCommunityHall(); });
  panel->ShowPartySettingButton(false);
}

// The board does not open by itself. The panel asks the party manager to open it, and the
// manager's response event then reaches the board here.
void PracticeCompany::ConnectInvitations() {
  PartySetupManager& party = PartySetupManager::I();
  Board* board = m_LayerInviteBoard.Get();
  board->Clear();
  party.OnUserOpenInviteBoardResponse.Add(board, &Board::OnUserOpenInviteBoardResponse);
  party.OnAnyChange(board, [board] { board->OnPartyAction(); });
  // An invitation from the bar starts in the party panel's friend list and not on this board.
  m_Bar->OnInvite = {m_PartyCommunityHall.Get(), &Panel::OpenDialogFriendList};
}

void PracticeCompany::ConnectFriends() {
  // The lambdas below keep a copy of this Ref and no raw pointer to the screen.
  const auto screen = m_LayerCommunityHallFriendList;
  ui::ConnectFriendScreen(*screen, m_FriendManager);
  screen->OnMessage = {&m_Session.Notices, &NoticesHud::Toast};
  screen->OnOpenGuide = [guide = m_Session.Controls.LayerScreenGuideBanner()] {
    guide->DialogShow(ui::GuideCategory::Facilities, ui::GuideSubCategory::FriendMailGift);
  };
  m_FriendManager.OnBusy.Add(&m_Session.Notices, &NoticesHud::SetBusy);
  m_Bar->OnFriends = [screen] { screen->OpenFriends(social::FriendListState::FriendList); };
  // Requests from the party panel use the same manager as the friend list, so they share its busy
  // state.
  m_PartyCommunityHall->OnAddFriendRequested = {&m_FriendManager,
                                                &social::FriendManager::SendFriendRequest};
}

void PracticeCompany::ConnectMail() {
  economy::VornMailboxManager& mail = economy::VornMailboxManager::I();
  mail.Listen();
  mail.OnBusy.Add(&m_Session.Notices, &NoticesHud::SetBusy);
  mail.OnError.Add(&m_Session.Notices, &NoticesHud::Toast);
  // An unclear result leads to AskWhatIsOwned. If the connection is down at that moment, the
  // question is marked as asked when the presence returns. In both cases the answer arrives in
  // OnJoinLobbyResponse.
  economy::Certainty::Current().OnUnclear.Add(this, &PracticeCompany::AskWhatIsOwned);
  online::LobbyPresence::I().OnReturned.Add(this, [] { economy::Certainty::Current().OnAsked(); });
  online::LobbyPresence::I().OnAnswer.Add(this, &PracticeCompany::OnJoinLobbyResponse);
  ui::ConnectSendMail(*m_LayerSendMail, *m_LayerCommunityHallFriendList, m_Money);
  // Comes after the mail screen is connected, so that the screen gets the first amounts too.
  m_Money.Announce();
}

// A gift without an answer keeps back all others until it is known what the player still owns.
void PracticeCompany::AskWhatIsOwned(bool isWaiting) {
  if (isWaiting) m_Session.Notices.Toast(data::LocalizeSystem::Get("ITEMS_CHECKING"));
  if (!online::IsConnected(net::LobbyChannel)) return;  // the lobby is asked after the reconnect
  // Marked before the request goes out, because OnJoinLobbyResponse ignores an answer that nobody
  // has asked for.
  economy::Certainty::Current().OnAsked();
  online::LobbyPresence::I().Join();
}

// Runs for each answer to a join, but uses only one that was asked for, succeeded and has full
// data. After any other answer, the inventory and the money stay as they were.
void PracticeCompany::OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response) {
  const bool isAsked = economy::Certainty::Current().IsAsked();
  if (!isAsked || !response->Success || !response->FullData || !response->FullData->Data) return;
  hall::LobbyConnection::Remember(*response);
  economy::VornInventoryManager::I().SetupPlayerInventory(*response->FullData,
                                                          response->FullData->UserLoadoutList);
  // The money is announced after the inventory has been set up, so that listeners see the new
  // state.
  m_Money.Announce();
}

void PracticeCompany::ConnectProfiles() {
  social::VornLobbyManager& profiles = m_LobbySystemManager;
  profiles.Initialize();
  profiles.OnBusy.Add(&m_Session.Notices, &NoticesHud::SetBusy);
  profiles.OnError.Add(&m_Session.Notices, &NoticesHud::Toast);
  profiles.OnUserProfileResponse = {m_LayerPlayerProfile.Get(),
                                    &ui::VornLayerPlayerProfile::SetPlayerProfile};
  m_LayerCommunityHallFriendList->OnViewProfile = {&profiles,
                                                   &social::VornLobbyManager::GetUserProfile};
  // The panel passes a whole user but the manager wants an id, so a lambda stands between them.
  // The captured manager is a member of this object.
  m_PartyCommunityHall->OnViewProfileRequested = [&profiles](const social::User& member) {
    profiles.GetUserProfile(member->UserId);
  };
  m_LayerPlayerProfile->OnOpenBehaviorRating = {m_LayerBehaviorRating.Get(),
                                                &ui::VornLayerBehaviorRating::Open};
  m_Session.Visibility.HideOn(*m_LayerPlayerProfile, battleground::HudHidden);
}

// Only remembers the player. Other players are not shown here, and the hall asks the lobby for all
// positions again.
void PracticeCompany::OnJoinLobbyBroadcast(const net::JoinLobbyBroadcast& broadcast) {
  // A broadcast without user data has no id to store it under.
  if (!broadcast.FullData || !broadcast.FullData->Data) return;
  data::UserCache()->UserDataDict.Set(broadcast.FullData->Data->UserId, broadcast.FullData->Data);
}

// The party manager and the mailbox are singletons that outlive this object, so they have to be
// reset explicitly.
void PracticeCompany::Shutdown() {
  PartySetupManager::I().Shutdown();
  m_FriendManager.Shutdown();
  economy::VornMailboxManager::I().Reset();
}

}  // namespace tutorial
