#pragma once

#include <string>

#include "framework/core/ZarnSingleton.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/lobby/CustomRoomRecords.h"
#include "online/requests/RequestGuard.h"
#include "social/rooms/CustomRoomEvents.h"

namespace social {

// The client's side of custom rooms: sends the requests, keeps the room as the lobby tells of it,
// and raises events. It outlives every scene, so the room is still there after a match.
class CustomModeManager : public framework::ZarnSingleton<CustomModeManager>,
                          public CustomRoomEvents {
 public:
  void Init() override;
  // Stops listening to the lobby.
  void Shutdown();
  // Removes all listeners. Unless the way leads to the room's match, an observer is a player until
  // the next hall, as the practice room needs.
  void LeaveHall();

  bool IsInCustomRoom() const { return m_RoomId != None; }
  // Whether the player leads a party in a room, if only a party of one.
  bool IsLeader() const;
  // True from the news that the room's match is found until its address has been passed on.
  bool IsWaitingForStart() const { return m_IsWaitingForStart; }
  // The password of the room which this client last asked to create.
  const std::string& Password() const { return m_Password; }
  void SetPartyId(int32_t partyId) { m_PartyId = partyId; }
  // Forgets the room without telling anybody.
  void Reset();
  // For the title, where the next player may be somebody else: also forgets password and role.
  void EndSession();
  // For the hall when it is entered, or when a match has fallen through: raises the kept room, if
  // there is one, and then a start of its match that came while nobody listened.
  void OnReJoinCustomRoom();

  // Both are dropped while one of them waits for its answer.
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
  // Tells the hall which battle client to open. Outside the hall the role stays as it is.
  void AnnounceRole() const;
  void Send(Id id, const net::ZarnIUdpRakNetMessage& record) const;
  // Sends without the busy signal; the player is told if nothing comes of it.
  void Ask(Id id, const net::ZarnIUdpRakNetMessage& record);
  void Refuse(const char* key) const;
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
  bool m_IsRoleFixed = false;  // True from a match's start or the hall's end until the next hall.
  engine::Shared<net::StartCustomRoomBroadcast> m_MissedStart;
  double m_MissedAt = 0;
};

// Whether the party has a member with this user id.
bool HasMember(const net::PartyGameData& party, int32_t userId);

}  // namespace social
