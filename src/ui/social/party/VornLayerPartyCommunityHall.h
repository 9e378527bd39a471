#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "social/party/PartyEvents.h"

namespace engine {
class Label;
}

namespace ui {

class MatchSearchDisplay;
class VornLayerPartySlotCommunityHall;

enum class PartySetupState { CommunityHall, PartyLobby, OfflineBattle };

// The events of the party panel.
struct PartyPanelEvents {
  engine::Callback<> OnOpenCustomRoom;
  engine::Callback<> OnOpenGuide;
  engine::Callback<bool> OnFindingMatch;
  engine::Callback<bool> OnSetActiveStartBtn;
  engine::Callback<int32_t> OnAddFriendRequested;
  engine::Callback<const social::User&> OnViewProfileRequested;
  engine::Event<> OnPartyLeaveRequested;
  engine::Event<int32_t> OnMemberKickRequested;
  engine::Event<> OnFindMatchRequested;
  engine::Event<> OnCancelFindMatchRequested;
  engine::Event<> OnSwitchToLobby;
  engine::Event<> OnSwitchToCommunityHall;
  engine::Event<> OnOpenInviteBoardRequest;
};

// The party panel. It lists the other members, switches between the hall and the party lobby, and
// shows the state of the search for a match.
class VornLayerPartyCommunityHall : public framework::ZarnBaseDialog, public PartyPanelEvents {
 public:
  PartySetupState State = PartySetupState::CommunityHall;
  bool IsInCustomRoom = false;

  // Also removes the locks of a match that was found or started.
  void Init();
  void UpdateUI();
  void RemoveAllCallbacks() { static_cast<PartyPanelEvents&>(*this) = {}; }
  void ShowPartySettingButton(bool isShown);
  // The button that leads to the party lobby leads to the room meanwhile.
  void SetInCustomRoom(bool isInside);

  void SetPartyLeft();
  void UpdateLevel(int32_t userId, int32_t level);

  void SwitchUiToLobby();
  void SwitchUiToCommunityHall();
  void SwitchUiToOffline();
  bool IsInLobby() const { return State == PartySetupState::PartyLobby; }

  // After a match was found, the first three are ignored until StopFindMatch.
  void FindMatchRequest();
  void FindingMatch();
  void CancelMatch();
  void SetMatchFound(float delay);
  void StartingMatch();
  void SetMatchStarted(const std::string& ip, uint16_t port, uint16_t voicePort);
  void StopFindMatch();
  // The same, but a match that was found stays.
  void HideSearch();

  void OnClickLobby();
  void LeaveParty() { OnPartyLeaveRequested(); }
  void OpenGuide() { OnOpenGuide(); }
  void OpenDialogFriendList();
  void KickRequest(int32_t userId);
  void AddFriendRequest(int32_t userId) { OnAddFriendRequested(userId); }
  void ViewProfile(const social::User& member) { OnViewProfileRequested(member); }
  // Opens the menu of one member and closes the others. If the menu is open already, it is closed.
  void TogglePanel(engine::Ref<engine::Object> menu);

  FIELDS(BASE(ZarnBaseDialog), m_SwitchButtonRoot, m_PlayerCommunityRoot, m_LobbyRoot, m_Search,
         m_HostIcon, m_LeaveRoomButton, m_PlayerOfflineRoot, m_PartySettingButton, m_PartyMainText,
         m_PartyCountText, PlayerCommunitySlotList, m_BackButton)
  using Self = VornLayerPartyCommunityHall;
  OPERATIONS(&Self::SwitchUiToCommunityHall, &Self::OnClickLobby, &Self::CancelMatch,
             &Self::LeaveParty, &Self::OpenGuide)

 private:
  using Slot = VornLayerPartySlotCommunityHall;

  bool IsMatchFound() const;
  void ShowSlot(Slot& slot, std::size_t place) const;
  void ShowView() const;

  engine::Ref<engine::Object> m_SwitchButtonRoot;
  engine::Ref<engine::Object> m_PlayerCommunityRoot;
  engine::Ref<engine::Object> m_LobbyRoot;
  engine::Ref<MatchSearchDisplay> m_Search;
  engine::Ref<engine::Object> m_HostIcon;
  engine::Ref<engine::Object> m_LeaveRoomButton;
  engine::Ref<Slot> m_PlayerOfflineRoot;
  engine::Ref<engine::Object> m_PartySettingButton;
  engine::Ref<engine::Label> m_PartyMainText;
  engine::Ref<engine::Label> m_PartyCountText;
  std::vector<engine::Ref<Slot>> PlayerCommunitySlotList;
  engine::Ref<engine::Object> m_BackButton;
  bool m_IsMatchStarted = false;  // the view cannot be changed any more
};

}  // namespace ui
