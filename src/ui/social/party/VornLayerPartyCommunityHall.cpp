/*
 * Switches the party panel between hall, party lobby and offline battle, and guards what the
 * player may do during a search. The view is derived from State, IsInCustomRoom, the party cache
 * and the phase of m_Search, so a change of these must be followed by ShowView, or by UpdateUI if
 * the slots are affected too. Taps leave the panel through the callbacks and events of
 * PartyPanelEvents. The phase Found works as a lock that Init or StopFindMatch opens again.
 */
#include "ui/social/party/VornLayerPartyCommunityHall.h"

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/party/MatchSearchDisplay.h"
#include "ui/social/party/VornLayerPartySlotCommunityHall.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using Phase = MatchSearchDisplay::Phase;

// In seconds, for StartingMatch, which is given no delay.
constexpr float DefaultCountdown = 5;

const data::VornPartySetupCache& Party() {
  return *framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
}

}  // namespace

REGISTER_CLASS(VornLayerPartyCommunityHall, "Zarn.Vorn.Layer.VornLayerPartyCommunityHall");

void VornLayerPartyCommunityHall::Init() {
  m_IsMatchStarted = false;
  // A search that is still running keeps its display and its start time.
  if (IsMatchFound()) m_Search->ShowNothing();
  for (const auto& slot : PlayerCommunitySlotList) {
    // A slot only reports taps. The panel checks the player's rights for inviting and kicking
    // before it passes them on.
    slot->OnInvite = {this, &VornLayerPartyCommunityHall::OpenDialogFriendList};
    slot->OnKick = {this, &VornLayerPartyCommunityHall::KickRequest};
    slot->OnAddFriend = {this, &VornLayerPartyCommunityHall::AddFriendRequest};
    slot->OnViewProfile = {this, &VornLayerPartyCommunityHall::ViewProfile};
    slot->OnToggleMenu = {this, &VornLayerPartyCommunityHall::TogglePanel};
  }
  UpdateUI();
}

void VornLayerPartyCommunityHall::UpdateUI() {
  for (std::size_t i = 0; i < PlayerCommunitySlotList.size(); ++i) {
    ShowSlot(*PlayerCommunitySlotList[i], i);
  }
  m_HostIcon->SetActive(Party().IsInParty() && Party().IsOwner());
  // The list holds only the other members, so the player is added: three others give "( 4 / 4 )".
  m_PartyCountText->Text = engine::Format("{0} ( {1} / 4 )", LocalizeSystem::Get("PARTY"),
                                          Party().TeamDataList.Count() + 1);
  ShowView();
  // True in the lobby and in the offline view.
  OnSetActiveStartBtn(State != PartySetupState::CommunityHall);
}

void VornLayerPartyCommunityHall::ShowPartySettingButton(bool isShown) {
  m_PartySettingButton->SetActive(isShown);
}

void VornLayerPartyCommunityHall::SetInCustomRoom(bool isInside) {
  IsInCustomRoom = isInside;
  ShowView();
}

void VornLayerPartyCommunityHall::SetPartyLeft() {
  // A match that was found starts even if members have left.
  if (IsInLobby() && !IsMatchFound()) SwitchUiToCommunityHall();
}

void VornLayerPartyCommunityHall::UpdateLevel(int32_t userId, int32_t level) {
  for (const auto& slot : PlayerCommunitySlotList) {
    if (slot->UserId != userId) continue;
    // The user data is changed along with the label, because ViewProfile hands it on from the
    // slot.
    slot->UserData->Level = level;
    slot->SetLevel(level);
  }
}

void VornLayerPartyCommunityHall::SwitchUiToLobby() {
  // State comes first, because UpdateUI reads it. The event comes last, so its listeners find the
  // view already switched.
  State = PartySetupState::PartyLobby;
  UpdateUI();
  OnSwitchToLobby();
}

void VornLayerPartyCommunityHall::SwitchUiToCommunityHall() {
  State = PartySetupState::CommunityHall;
  UpdateUI();
  OnSwitchToCommunityHall();
}

// Unlike the other two switches, this one raises no event and leaves the member slots and the
// start button as they are.
void VornLayerPartyCommunityHall::SwitchUiToOffline() {
  State = PartySetupState::OfflineBattle;
  m_PlayerOfflineRoot->FillPlayerToSlot(data::UserCache()->CurrentCharacterFullData()->Data);
  // A tap on the player's own row opens the profile directly, because that would be the menu's only
  // entry.
  m_PlayerOfflineRoot->OnToggleMenu = [this](const auto&) {
    // UserData is read at the tap, so a slot that was filled again opens the profile with its
    // latest data.
    ViewProfile(m_PlayerOfflineRoot->UserData);
  };
  m_PlayerOfflineRoot->SetActiveHost(Party().IsInParty() && Party().IsOwner());
  ShowView();
}

void VornLayerPartyCommunityHall::FindMatchRequest() {
  if (!IsMatchFound()) OnFindMatchRequested();
}

void VornLayerPartyCommunityHall::FindingMatch() {
  if (IsMatchFound()) return;
  m_Search->ShowSearch();
  // In the lobby a fresh view is enough. From elsewhere the switch also raises OnSwitchToLobby.
  IsInLobby() ? ShowView() : SwitchUiToLobby();
}

void VornLayerPartyCommunityHall::CancelMatch() {
  if (!IsMatchFound()) OnCancelFindMatchRequested();
}

// Accepted in every phase: a second call restarts the countdown with the new delay.
void VornLayerPartyCommunityHall::SetMatchFound(float delay) {
  DialogShow();
  m_Search->ShowCountdown(delay);
  OnFindingMatch(true);
  IsInLobby() ? ShowView() : SwitchUiToLobby();
}

void VornLayerPartyCommunityHall::StartingMatch() {
  // A running search or countdown is left alone, so the default does not replace a delay set by
  // SetMatchFound. The panel also stays in its present view.
  if (m_Search->GetPhase() != Phase::Idle) return;
  m_Search->ShowCountdown(DefaultCountdown);
  OnFindingMatch(true);
  ShowView();
}

// The address and ports are not used here. The call only blocks OnClickLobby, until the next Init.
void VornLayerPartyCommunityHall::SetMatchStarted(const std::string&, uint16_t, uint16_t) {
  m_IsMatchStarted = true;
}

// Ends the search or countdown, but not the block set by SetMatchStarted.
void VornLayerPartyCommunityHall::StopFindMatch() {
  m_Search->ShowNothing();
  OnFindingMatch(false);
  ShowView();
}

void VornLayerPartyCommunityHall::HideSearch() {
  if (!IsMatchFound()) StopFindMatch();
}

void VornLayerPartyCommunityHall::OnClickLobby() {
  if (m_IsMatchStarted) return;
  // The room goes before the switch of views. Outside a room, a tap in the offline view leads to
  // the hall, as it does from the lobby.
  if (IsInCustomRoom) return OnOpenCustomRoom();
  State == PartySetupState::CommunityHall ? SwitchUiToLobby() : SwitchUiToCommunityHall();
}

void VornLayerPartyCommunityHall::OpenDialogFriendList() {
  if (social::PartySetupManager::I().MayLead()) OnOpenInviteBoardRequest();
}

void VornLayerPartyCommunityHall::KickRequest(int32_t userId) {
  // Checked again at the tap, because the kick buttons show the ownership as it was when the slots
  // were last filled.
  if (Party().IsOwner()) OnMemberKickRequested(userId);
}

void VornLayerPartyCommunityHall::TogglePanel(engine::Ref<engine::Object> menu) {
  // Must be read before the loop, which closes this menu too. Otherwise a second tap would open it
  // again instead of closing it.
  const bool wasOpen = menu->IsActive();
  for (const auto& slot : PlayerCommunitySlotList) slot->CloseMenu();
  menu->SetActive(!wasOpen);
}

bool VornLayerPartyCommunityHall::IsMatchFound() const {
  return m_Search->GetPhase() == Phase::Found;
}

void VornLayerPartyCommunityHall::ShowSlot(Slot& slot, std::size_t place) const {
  // The slot may be about to show another member, so a menu left open would belong to the wrong
  // one.
  slot.CloseMenu();
  const std::vector<social::User>& members = Party().TeamDataList.Items();
  // With two other members, places 0 and 1 show them. From place 2 on, the owner gets buttons for
  // inviting and everybody else gets empty rows.
  if (place >= members.size()) return Party().IsOwner() ? slot.Disconnect() : slot.Empty();
  const social::User& member = members[place];
  slot.FillPlayerToSlot(member);
  slot.SetActiveKickBtn(Party().IsOwner());
  slot.SetActiveHost(member->UserId == Party().OwnerId);
}

void VornLayerPartyCommunityHall::ShowView() const {
  const bool isInHall = State == PartySetupState::CommunityHall;
  const bool isIdle = m_Search->GetPhase() == Phase::Idle;
  m_PlayerCommunityRoot->SetActive(isInHall);
  m_LobbyRoot->SetActive(IsInLobby());
  m_PlayerOfflineRoot->GetObject().SetActive(State == PartySetupState::OfflineBattle);
  // Chosen in the same order as in OnClickLobby: first the room, then the hall, then the other
  // views.
  m_PartyMainText->Text = LocalizeSystem::Get(IsInCustomRoom ? "ROOM_TITLE"
                                              : isInHall     ? "BACK_TO_LOBBY"
                                                             : "COMMUNITY_HALL");
  m_SwitchButtonRoot->SetActive(isIdle && !IsInLobby());
  // During a search the player can still go back. Only a match that was found takes the button
  // away.
  m_BackButton->SetActive(!IsMatchFound());
  // In a custom room, leaving the party is a button of the room, which asks first.
  m_LeaveRoomButton->SetActive(isIdle && Party().IsInParty() && !IsInCustomRoom);
}

}  // namespace ui
