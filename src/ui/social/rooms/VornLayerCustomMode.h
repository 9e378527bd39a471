#pragma once

#include <string>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/lobby/GameMode.h"
#include "social/rooms/CustomRoomEvents.h"
#include "ui/social/rooms/RoomViewer.h"

namespace engine {
class GridLayout;
class Label;
class ScrollRect;
}  // namespace engine

namespace ui {

class CustomModePartyCell;
class ObserverDrawer;

// The present custom room with its parties, its observers, and the buttons of the host or a guest.
// It uses the records of the manager, and shows them again after each change.
class VornLayerCustomMode : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnExitCustomRoomRequested;
  engine::Callback<> OnReadyCustomRoomRequested;
  engine::Callback<> OnUnreadyCustomRoomRequested;
  engine::Callback<> OnDestroyCustomRoomRequested;
  engine::Callback<> OnStartCustomRoomRequested;
  engine::Callback<int32_t> OnKickCustomRoomRequested;  // gets the party's id
  // For a member, who can only leave the party. Only the leader can take the party out of the room.
  engine::Callback<> OnLeavePartyRequested;

  // Fills the screen without opening it.
  void SetValue(int32_t roomId, int32_t hostId, bool isObserver,
                const engine::Shared<net::GameMode>& mode,
                const social::RoomParties& partyDataList);
  void SetPassword(const std::string& password);
  // Closes only the screen. The player stays in the room.
  void Close() { DialogHide(); }
  ObserverDrawer& Observers() const;

  void OnPartyJoined(const social::RoomParty& data);
  void OnPartyLeft(int32_t partyId);
  void OnPartyKicked(int32_t partyId) { OnPartyLeft(partyId); }
  void OnPartyReadied(int32_t, bool) { Redraw(); }
  void OnPartyUnreadied(int32_t, bool) { Redraw(); }
  void OnPartyDataUpdated(const social::RoomParty&) { Redraw(); }
  // Call it when the room was closed, or the player's party has left it.
  void OnRoomDestroyed();

  void Exit() { OnExitCustomRoomRequested(); }
  void LeaveParty() { OnLeavePartyRequested(); }
  void Ready() { OnReadyCustomRoomRequested(); }
  void Unready() { OnUnreadyCustomRoomRequested(); }
  void DestroyRoom() { OnDestroyCustomRoomRequested(); }
  void StartMatch() { OnStartCustomRoomRequested(); }

  void OnEnable() override;

  FIELDS(BASE(ZarnBaseDialog), m_ContentScrollRect, m_DeleteButton, m_ExitButton, m_ReadyButton,
         m_UnreadyButton, m_StartButton, m_MemberControls, m_PasswordContainer, m_PasswordText,
         m_ParticipantTypeText, m_RoomIdText, m_ModeText, m_MapText, m_PartyCountText,
         m_PartyContent, m_PartyCellTemplate, m_ObserverDrawer)
  using Self = VornLayerCustomMode;
  OPERATIONS(&Self::Close, &Self::Exit, &Self::LeaveParty, &Self::Ready, &Self::Unready,
             &Self::DestroyRoom, &Self::StartMatch)

 private:
  void Kick(int32_t partyId) { OnKickCustomRoomRequested(partyId); }
  void LayOutGrid(const net::GameMode& mode);
  void Redraw();
  void SetCustomRoomPartyCells(const std::vector<social::RoomParty>& players);
  void ShowButtons() const;

  engine::Ref<engine::ScrollRect> m_ContentScrollRect;
  engine::Ref<engine::Object> m_DeleteButton;
  engine::Ref<engine::Object> m_ExitButton;
  engine::Ref<engine::Object> m_ReadyButton;
  engine::Ref<engine::Object> m_UnreadyButton;
  engine::Ref<engine::Object> m_StartButton;
  engine::Ref<engine::Object> m_MemberControls;
  engine::Ref<engine::Object> m_PasswordContainer;
  engine::Ref<engine::Label> m_PasswordText;
  engine::Ref<engine::Label> m_ParticipantTypeText;
  engine::Ref<engine::Label> m_RoomIdText;
  engine::Ref<engine::Label> m_ModeText;
  engine::Ref<engine::Label> m_MapText;
  engine::Ref<engine::Label> m_PartyCountText;
  engine::Ref<engine::GridLayout> m_PartyContent;
  engine::Ref<engine::Object> m_PartyCellTemplate;
  engine::Ref<ObserverDrawer> m_ObserverDrawer;

  std::vector<engine::Ref<CustomModePartyCell>> m_PartyCellList;
  // Players and observers in the order in which they have joined.
  std::vector<social::RoomParty> m_Parties;
  RoomViewer m_Viewer;
  int32_t m_HostId = -1;
  int32_t m_MaxPartySize = 0;  // number of places in the grid
};

}  // namespace ui
