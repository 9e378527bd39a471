#pragma once

#include <string>
#include <vector>

#include "framework/core/ZarnSingleton.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/lobby/CustomRoomRecords.h"
#include "online/requests/RequestGuard.h"
#include "social/rooms/CustomRoomEvents.h"

namespace social {

// Manages custom rooms on the client: sends the requests, updates the room from the lobby's
// messages, and raises events. It exists in every scene, so the room is kept during a match.
class CustomModeManager : public framework::ZarnSingleton<CustomModeManager>,
                          public CustomRoomEvents {
 public:
  void Init() override;
  // Stops listening to the lobby.
  void Shutdown();
  // In the hall, the player has the role that the room gives.
  void EnterHall();
  // Removes all handlers. Unless the room's match is about to start, an observer becomes a player
  // until the next hall, because the practice room needs that.
  void LeaveHall();

  bool IsInCustomRoom() const { return m_RoomId != None; }
  // Whether the player leads a party in a room. A single player counts as a party.
  bool IsLeader() const;
  // True from the time when the room's match is found until it starts.
  bool IsWaitingForStart() const { return m_IsWaitingForStart; }
  void StopWaiting() { m_IsWaitingForStart = false; }
  // The password of the last room that this client has asked to create.
  const std::string& Password() const { return m_Password; }
  // Removes the room without raising events.
  void Reset();
  // For the title, where another player may log in. Also removes the password and the role.
  void EndSession();
  // Call it when the hall is ready, or when a match was cancelled. Raises the event for the present
  // room, if there is one.
  void OnReJoinCustomRoom();

  // Both are ignored while one of them is pending.
  void CreateCustomRoom(const std::string& password, bool isObserver, const net::GameMode& mode);
  void JoinCustomRoom(int32_t roomId, const std::string& password, net::EnterMode playerState);
  void KickCustomRoomParty(int32_t partyId);
  void ReadyCustomRoom();
  void UnreadyCustomRoom();
  void ExitCustomRoom();
  void DestroyCustomRoom();
  // The host starts the match.
  void FindCustomRoom();

 private:
  using Id = net::ZarnUdpRakNetMessageId;
  template <class Record>
  using Received = const engine::Shared<Record>&;
  static constexpr int32_t None = -1;
  static constexpr float SecondsToEnter = 5;

  void OnCreateResponse(Received<net::CreateCustomRoomResponse> response);
  void OnCreateBroadcast(Received<net::CreateCustomRoomBroadcast> broadcast);
  void OnJoinResponse(Received<net::JoinCustomRoomResponse> response);
  void OnJoinBroadcast(Received<net::JoinCustomRoomBroadcast> broadcast);
  void OnExitResponse(Received<net::EmptyResponse> response);
  void OnExitBroadcast(Received<net::ExitCustomRoomBroadcast> broadcast);
  void OnReadyBroadcast(Received<net::ReadyCustomRoomBroadcast> broadcast);
  void OnUnreadyBroadcast(Received<net::UnReadyCustomRoomBroadcast> broadcast);
  void OnKickBroadcast(Received<net::KickCustomRoomBroadcast> broadcast);
  void OnFindResponse(Received<net::FindCustomRoomResponse> response);
  void OnFindBroadcast(Received<net::FindCustomRoomBroadcast> broadcast);
  void OnStartBroadcast(Received<net::StartCustomRoomBroadcast> broadcast);
  void OnDestroyBroadcast(Received<net::DestroyCustomRoomBroadcast> broadcast);
  void OnUpdateBroadcast(Received<net::UpdatePartyCustomRoomBroadcast> broadcast);

  template <class Record>
  void Enter(const Record& record, const RoomParties& parties);
  void Raise(const Entered& event) const;
  void Remove(int32_t partyId, const engine::Event<int32_t>& onOtherParty);
  void SetReady(int32_t partyId, bool isReady);
  RoomParty FindParty(int32_t partyId) const;
  // Informs the hall which battle client to open. Outside the hall, the role does not change.
  void AnnounceRole() const;
  void Send(Id id, const net::ZarnIUdpRakNetMessage& record) const;
  // Sends a request without the busy screen, unless its last answer is still awaited. The player is
  // informed if it fails.
  void Ask(Id id, const net::ZarnIUdpRakNetMessage& record);
  // Raises a message. If no scene listens, it waits for the next hall.
  void Tell(const char* key);
  void ReportError(const net::EmptyResponse& response) const;

  engine::Ref<net::Room::Manager> m_RoomManager;
  online::RequestGuard m_EntryGuard{OnBusy, OnError, SecondsToEnter};
  online::RequestGuard m_Guard{OnBusy, OnError};
  RoomParties m_CachedPartyDataList = RoomParties::New();
  engine::Shared<net::GameMode> m_CachedGameMode = engine::New<net::GameMode>();
  int32_t m_RoomId = None;
  std::string m_Password;
  int32_t m_PartyId = None;
  int32_t m_HostId = None;
  bool m_IsObserve = false;
  bool m_IsWaitingForStart = false;
  std::vector<const char*> m_Missed;
  bool m_IsRoleFixed = false;  // true from a match's start or the hall's end until the next hall
};

// Whether the party has a member with this user id.
bool HasMember(const net::PartyGameData& party, int32_t userId);

// Whether the lobby has called the player to a match, through the party or a custom room.
bool HasNextMatch();

}  // namespace social
