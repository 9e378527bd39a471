/*
 * Keeps a copy of the custom room that the player is in. A request only sends a record and starts
 * a guard; the lobby's responses and broadcasts then change the copy and raise the events.
 * m_EntryGuard covers creating and joining, m_Guard covers the requests made inside a room. Init
 * must run first, because it finds the room manager and registers the handlers. The object
 * outlives the scenes, so the hall attaches and detaches through EnterHall, OnReJoinCustomRoom and
 * LeaveHall, and messages raised in between are stored.
 */
#include "social/rooms/CustomModeManager.h"

#include <algorithm>

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "online/requests/Requests.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"

namespace social {

using Ids = net::Room::MessageId;
using net::EnterMode;

REGISTER_CLASS(CustomModeManager, "Zarn.Vorn.CustomMode.CustomModeManager");

// A missing list, a null member and a member without data all count as no match, so callers need
// not check for them.
bool HasMember(const net::PartyGameData& party, int32_t userId) {
  return party.UserGameDataList &&
         std::ranges::any_of(party.UserGameDataList, [userId](const auto& member) {
           return member && member->Data && member->Data->UserId == userId;
         });
}

void CustomModeManager::Init() {
  GetObject().KeepAcrossScenes();
  m_RoomManager = online::ManagerOf<net::Room::Manager>();
  // Without a manager, no handler is registered, Shutdown does nothing and Send drops its records.
  if (!m_RoomManager) return;
  net::Room::Manager& room = *m_RoomManager;
  room.SetCallBack(Ids::CreateCustomRoomResponse, this, &CustomModeManager::OnCreateResponse);
  room.SetCallBack(Ids::CreateCustomRoomBroadcast, this, &CustomModeManager::OnCreateBroadcast);
  room.SetCallBack(Ids::JoinCustomRoomResponse, this, &CustomModeManager::OnJoinResponse);
  room.SetCallBack(Ids::JoinCustomRoomBroadcast, this, &CustomModeManager::OnJoinBroadcast);
  room.SetCallBack(Ids::ExitCustomRoomResponse, this, &CustomModeManager::OnExitResponse);
  room.SetCallBack(Ids::ExitCustomRoomBroadcast, this, &CustomModeManager::OnExitBroadcast);
  room.SetCallBack(Ids::ReadyCustomRoomBroadcast, this, &CustomModeManager::OnReadyBroadcast);
  room.SetCallBack(Ids::UnreadyCustomRoomBroadcast, this, &CustomModeManager::OnUnreadyBroadcast);
  room.SetCallBack(Ids::KickCustomRoomBroadcast, this, &CustomModeManager::OnKickBroadcast);
  room.SetCallBack(Ids::FindCustomRoomResponse, this, &CustomModeManager::OnFindResponse);
  room.SetCallBack(Ids::FindCustomRoomBroadcast, this, &CustomModeManager::OnFindBroadcast);
  room.SetCallBack(Ids::StartCustomRoomBroadcast, this, &CustomModeManager::OnStartBroadcast);
  room.SetCallBack(Ids::DestroyCustomRoomBroadcast, this, &CustomModeManager::OnDestroyBroadcast);
  room.SetCallBack(Ids::UpdateCustomRoomBroadcast, this, &CustomModeManager::OnUpdateBroadcast);
}

void CustomModeManager::Shutdown() {
  if (!m_RoomManager) return;
  // These must be the same ids as in Init. An id missing here would keep its callback to this
  // object after Shutdown.
  for (const Id id :
       {Ids::CreateCustomRoomResponse, Ids::CreateCustomRoomBroadcast, Ids::JoinCustomRoomResponse,
        Ids::JoinCustomRoomBroadcast, Ids::ExitCustomRoomResponse, Ids::ExitCustomRoomBroadcast,
        Ids::ReadyCustomRoomBroadcast, Ids::UnreadyCustomRoomBroadcast,
        Ids::KickCustomRoomBroadcast, Ids::FindCustomRoomResponse, Ids::FindCustomRoomBroadcast,
        Ids::StartCustomRoomBroadcast, Ids::DestroyCustomRoomBroadcast,
        Ids::UpdateCustomRoomBroadcast}) {
    m_RoomManager->UnsetCallback(id);
  }
}

void CustomModeManager::EnterHall() {
  // Must come before AnnounceRole, which does nothing while the role is fixed.
  m_IsRoleFixed = false;
  AnnounceRole();
}

void CustomModeManager::LeaveHall() {
  // Assigning an empty base part drops the handlers of all events at once, including OnError. From
  // here on, Tell stores its messages.
  static_cast<CustomRoomEvents&>(*this) = {};
  // The exchange stands first so that the role is fixed in every case. If it was fixed already, as
  // after a match's start, PlayerState stays as it is. m_IsObserve is not changed, so the next
  // EnterHall can make the player an observer again.
  if (!std::exchange(m_IsRoleFixed, true) && m_IsObserve && !OngoingMatch::Exists()) {
    data::UserCache()->PlayerState = EnterMode::Player;
  }
}

bool CustomModeManager::IsLeader() const {
  // Outside a room the list is empty, so no party is found and the answer is false. The party's
  // own HostId counts here, not m_HostId, which is the host of the whole room.
  const RoomParty own = FindParty(m_PartyId);
  return own && own->HostId == data::UserCache()->OwnUserId();
}

// m_PartyId keeps its old value. That has no effect, because each use of it first checks that
// there is a room or looks in the list, which is empty now. New code that reads m_PartyId must do
// the same.
void CustomModeManager::Reset() {
  m_CachedPartyDataList.Clear();
  m_RoomId = m_HostId = None;
  m_IsObserve = m_IsWaitingForStart = false;
  m_EntryGuard.Reset();
  m_Guard.Reset();
  AnnounceRole();
}

void CustomModeManager::EndSession() {
  // Cleared before Reset, so that AnnounceRole can write the role of a plain player.
  m_IsRoleFixed = false;
  m_Password.clear();
  m_Missed.clear();
  Reset();
}

void CustomModeManager::OnReJoinCustomRoom() {
  EnterHall();
  // The exchange empties m_Missed before the first message goes out. If there is still no
  // listener, Tell stores the message again in the new list and not in the one that this loop
  // walks through.
  for (const char* key : std::exchange(m_Missed, {})) Tell(key);
  if (!IsInCustomRoom()) return;
  Raise(OnCustomRoomJoined);
  m_EntryGuard.Reset();
}

void CustomModeManager::CreateCustomRoom(const std::string& password, bool isObserver,
                                         const net::GameMode& mode) {
  // Creating and joining share this guard, so a pending join also blocks a create, and the
  // reverse.
  if (m_EntryGuard.IsBusy()) return;
  if (password.empty()) return Tell("REQUIRED_PASSWORD");
  net::CreateCustomRoomRequest request;
  // Kept for OnStartBroadcast, which hands it on if this player is the host. JoinCustomRoom does
  // not store its password.
  request.Password = m_Password = password;
  request.PlayerState = isObserver ? EnterMode::Observer : EnterMode::Player;
  request.GameModeData = engine::New<net::GameMode>(mode);
  Send(Ids::CreateCustomRoomRequest, request);
  m_EntryGuard.Begin(Ids::CreateCustomRoomRequest);
}

void CustomModeManager::JoinCustomRoom(int32_t roomId, const std::string& password,
                                       EnterMode playerState) {
  if (m_EntryGuard.IsBusy()) return;
  // None is -1, so an unset id is refused here, while 0 is accepted.
  if (roomId < 0) return Tell("REQUIRED_ROOM_ID");
  if (password.empty()) return Tell("REQUIRED_PASSWORD");
  net::JoinCustomRoomRequest request;
  request.RoomId = roomId;
  request.Password = password;
  request.PlayerState = playerState;
  Send(Ids::JoinCustomRoomRequest, request);
  m_EntryGuard.Begin(Ids::JoinCustomRoomRequest);
}

void CustomModeManager::KickCustomRoomParty(int32_t partyId) {
  net::KickCustomRoomRequest request;
  request.PartyId = partyId;
  // Ask would drop this request while an earlier kick is pending, because the guard tells requests
  // apart by message id and not by party.
  Send(Ids::KickCustomRoomRequest, request);  // even if another party's removal is awaited
  m_Guard.BeginQuietly(Ids::KickCustomRoomRequest);
}

void CustomModeManager::ReadyCustomRoom() {
  Ask(Ids::ReadyCustomRoomRequest, net::ReadyCustomRoomRequest());
}

void CustomModeManager::UnreadyCustomRoom() {
  Ask(Ids::UnreadyCustomRoomRequest, net::UnReadyCustomRoomRequest());
}

void CustomModeManager::ExitCustomRoom() {
  Ask(Ids::ExitCustomRoomRequest, net::ExitCustomRoomRequest());
}

void CustomModeManager::DestroyCustomRoom() {
  Ask(Ids::DestroyCustomRoomRequest, net::DestroyCustomRoomRequest());
}

void CustomModeManager::FindCustomRoom() {
  if (m_CachedPartyDataList.Count() == 0) return Tell("ROOM_IS_EMPTY");
  // The own party does not hold up the start. If the host's party is 7, the start goes ahead with
  // 7 unready and 9 ready, but not with 9 unready.
  const auto holdsUp = [this](const RoomParty& party) {
    return party->IsReady == 0 && party->RoomId != m_PartyId;
  };
  if (std::ranges::any_of(m_CachedPartyDataList, holdsUp)) return Tell("PARTY_ARE_NOT_READY");
  Ask(Ids::FindCustomRoomRequest, net::StartCustomRoomRequest());
}

// Success changes nothing in the room, because OnCreateBroadcast brings the data. Both handlers
// end the guard, so the first of the two messages ends the wait.
void CustomModeManager::OnCreateResponse(Received<net::CreateCustomRoomResponse> response) {
  m_EntryGuard.End(Ids::CreateCustomRoomRequest);
  if (!response->Success) ReportError(*response);
}

void CustomModeManager::OnCreateBroadcast(Received<net::CreateCustomRoomBroadcast> broadcast) {
  Enter(*broadcast, {broadcast->PartyInfo});
  // In the data of a party, RoomId is the party's id and not that of the custom room.
  if (broadcast->PartyInfo) m_PartyId = broadcast->PartyInfo->RoomId;
  Raise(OnCustomRoomCreated);
  m_EntryGuard.End(Ids::CreateCustomRoomRequest);
}

void CustomModeManager::OnJoinResponse(Received<net::JoinCustomRoomResponse> response) {
  if (response->Success) {
    // The lobby announces a match again after this.
    if (std::exchange(m_IsWaitingForStart, false)) OnCustomRoomFailed();
    Enter(*response, response->PartyInfoList);
    // The own party is recognised by its members. m_PartyId must be set before the event, because
    // IsLeader depends on it and a handler may ask.
    const auto own = std::ranges::find_if(m_CachedPartyDataList, [](const RoomParty& party) {
      return HasMember(*party, data::UserCache()->OwnUserId());
    });
    m_PartyId = own == m_CachedPartyDataList.end() ? None : (*own)->RoomId;
    Raise(OnCustomRoomJoined);
  } else {
    ReportError(*response);
  }
  m_EntryGuard.End(Ids::JoinCustomRoomRequest);
}

void CustomModeManager::OnJoinBroadcast(Received<net::JoinCustomRoomBroadcast> broadcast) {
  // A party that is already in the list, for example from the join response, must not be added a
  // second time.
  if (!IsInCustomRoom() || !broadcast->Data || FindParty(broadcast->Data->RoomId)) return;
  m_CachedPartyDataList.Add(broadcast->Data);
  OnCustomRoomPartyJoined(broadcast->Data);
}

void CustomModeManager::OnExitResponse(Received<net::EmptyResponse> response) {
  m_Guard.End(Ids::ExitCustomRoomRequest);
  if (!response->Success) return ReportError(*response);
  // Only the role ends here. The room stays until OnExitBroadcast names the player's own party.
  m_IsObserve = false;
  AnnounceRole();
}

void CustomModeManager::OnExitBroadcast(Received<net::ExitCustomRoomBroadcast> broadcast) {
  Remove(broadcast->PartyId, OnCustomRoomPartyExited);
}

void CustomModeManager::OnReadyBroadcast(Received<net::ReadyCustomRoomBroadcast> broadcast) {
  SetReady(broadcast->PartyId, true);
}

void CustomModeManager::OnUnreadyBroadcast(Received<net::UnReadyCustomRoomBroadcast> broadcast) {
  SetReady(broadcast->PartyId, false);
}

void CustomModeManager::OnKickBroadcast(Received<net::KickCustomRoomBroadcast> broadcast) {
  // Must come before Remove, which resets the room when the party is the player's own. After that,
  // this check would fail.
  if (IsInCustomRoom() && broadcast->PartyId == m_PartyId) Tell("REMOVED_FROM_ROOM");
  Remove(broadcast->PartyId, OnCustomRoomPartyKicked);
}

void CustomModeManager::OnFindResponse(Received<net::FindCustomRoomResponse> response) {
  m_Guard.End(Ids::FindCustomRoomRequest);
  // On success there is nothing to do, because OnFindBroadcast starts the wait for the match.
  if (response->Success) return;
  m_IsWaitingForStart = false;
  ReportError(*response);
  OnCustomRoomFailed();
}

// Resets who is ready now, and not on the return to the hall. That would clear the marks of players
// who have returned earlier.
void CustomModeManager::OnFindBroadcast(Received<net::FindCustomRoomBroadcast> broadcast) {
  OngoingMatch::ForgetLast();
  m_Guard.End(Ids::FindCustomRoomRequest);
  m_IsWaitingForStart = true;
  for (const RoomParty& party : m_CachedPartyDataList) party->IsReady = 0;
  OnCustomRoomFound(broadcast->ReadyTime);
}

void CustomModeManager::OnStartBroadcast(Received<net::StartCustomRoomBroadcast> broadcast) {
  const net::StartGameBroadcast start(broadcast->Ip, broadcast->Port, broadcast->VoicePort);
  // A repeated start counts as followed only while the role is fixed. EnterHall clears that flag,
  // so a player who is back in the hall can be called to the same match again.
  const bool isFollowed = m_IsRoleFixed && OngoingMatch::Is(start);  // the lobby repeats the start
  if (!OngoingMatch::Begin(start, m_IsObserve)) return;
  m_IsWaitingForStart = false;
  // The observer's panel shows the id and the password. Only the host keeps the password.
  auto& match = *framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>();
  match.RoomId = m_RoomId;
  // m_Password outlives its room, because Reset keeps it. Without the check for the host, the
  // password of an earlier room could appear beside another player's room.
  match.Password = m_HostId == data::UserCache()->OwnUserId() ? m_Password : "";
  // If no scene listens, the match data is stored all the same, but the event is left to a later
  // repeat of the start.
  if (OnCustomRoomStarted.IsEmpty() || isFollowed) return;
  // The role is written first, because it cannot change once it is fixed. It is fixed before the
  // event, so that a handler that leaves the hall does not turn an observer into a player.
  AnnounceRole();
  m_IsRoleFixed = true;
  OnCustomRoomStarted(broadcast->Ip, broadcast->Port, broadcast->VoicePort);
}

void CustomModeManager::OnDestroyBroadcast(Received<net::DestroyCustomRoomBroadcast>) {
  if (!IsInCustomRoom()) return;
  // Read before Reset, which also resets the guard. A pending exit counts as well, so a player who
  // is leaving anyway is not told that the room was closed.
  const bool isWanted = m_Guard.IsWaiting(Ids::DestroyCustomRoomRequest) ||
                        m_Guard.IsWaiting(Ids::ExitCustomRoomRequest);
  if (!isWanted) Tell("ROOM_CLOSED");
  Reset();
  OnCustomRoomDestroyed();
}

void CustomModeManager::OnUpdateBroadcast(Received<net::UpdatePartyCustomRoomBroadcast> broadcast) {
  const RoomParty party = broadcast->Data ? FindParty(broadcast->Data->RoomId) : nullptr;
  if (!party) return;
  // The stored party is changed in place and only in these two fields, so its ready mark survives
  // the update. A HostId of 0 or less keeps the present leader.
  party->UserGameDataList = broadcast->Data->UserGameDataList;
  if (broadcast->Data->HostId > 0) party->HostId = broadcast->Data->HostId;
  OnCustomRoomUpdated(party);
}

// Serves both the create broadcast and the join response, whose records share these field names.
// The party list is replaced, not merged. A record without a mode leaves the cached mode as it
// was.
template <class Record>
void CustomModeManager::Enter(const Record& record, const RoomParties& parties) {
  m_RoomId = record.RoomId;
  m_HostId = record.HostId;
  m_IsObserve = record.PlayerState == EnterMode::Observer;
  if (record.GameModeData) m_CachedGameMode->Copy(*record.GameModeData);
  m_CachedPartyDataList.Clear();
  if (parties) m_CachedPartyDataList.AddRange(parties);
  // No null may stay in the list, because FindParty and the other loops use each party without a
  // check. OnJoinBroadcast keeps to this rule by ignoring a broadcast without data.
  std::erase(m_CachedPartyDataList.Items(), nullptr);
  AnnounceRole();
}

void CustomModeManager::Raise(const Entered& event) const {
  event(m_RoomId, m_HostId, m_IsObserve, m_CachedGameMode, m_CachedPartyDataList);
}

void CustomModeManager::Remove(int32_t partyId, const engine::Event<int32_t>& onOtherParty) {
  if (!IsInCustomRoom()) return;
  if (partyId == m_PartyId) {
    // The loss of the own party ends the whole room, and OnCustomRoomExited replaces the event
    // that was passed in. Handlers run after the reset, so IsInCustomRoom is already false for
    // them.
    Reset();
    return OnCustomRoomExited();
  }
  m_Guard.End(Ids::KickCustomRoomRequest);
  std::erase_if(m_CachedPartyDataList.Items(),
                [partyId](const RoomParty& party) { return party->RoomId == partyId; });
  onOtherParty(partyId);
}

void CustomModeManager::SetReady(int32_t partyId, bool isReady) {
  const RoomParty party = FindParty(partyId);
  if (!party) return;
  // Ready and unready requests have no response handler, so the broadcast about the own party
  // serves as the answer. Broadcasts about other parties must not end that wait.
  if (partyId == m_PartyId) {
    m_Guard.End(isReady ? Ids::ReadyCustomRoomRequest : Ids::UnreadyCustomRoomRequest);
  }
  party->IsReady = isReady;
  (isReady ? OnCustomRoomReadied : OnCustomRoomUnreadied)(
      partyId, party->HostId == data::UserCache()->OwnUserId());
}

RoomParty CustomModeManager::FindParty(int32_t partyId) const {
  for (const RoomParty& party : m_CachedPartyDataList) {
    if (party->RoomId == partyId) return party;
  }
  return nullptr;
}

void CustomModeManager::AnnounceRole() const {
  if (m_IsRoleFixed) return;
  data::UserCache()->PlayerState = m_IsObserve ? EnterMode::Observer : EnterMode::Player;
}

void CustomModeManager::Send(Id id, const net::ZarnIUdpRakNetMessage& record) const {
  if (m_RoomManager) m_RoomManager->SendData(id, record, net::LobbyChannel);
}

void CustomModeManager::Ask(Id id, const net::ZarnIUdpRakNetMessage& record) {
  // A second Ready before the answer sends nothing, while Unready has an id of its own and still
  // goes out.
  if (m_Guard.IsWaiting(id)) return;
  Send(id, record);
  m_Guard.BeginQuietly(id);
}

void CustomModeManager::Tell(const char* key) {
  // m_Missed stores the pointer, not the text, so the key must be a string literal or live as
  // long. The text is looked up only when it is shown.
  OnError.IsEmpty() ? m_Missed.push_back(key) : OnError(data::LocalizeSystem::Get(key));
}

void CustomModeManager::ReportError(const net::EmptyResponse& response) const {
  // A status of 12 is shown as [12] after the text. Unlike Tell, this stores nothing if no scene
  // listens.
  OnError(engine::Format("{0} [{1}]", online::ErrorTextOf(response), response.Status()));
}

bool HasNextMatch() {
  // Between the find and start broadcasts, the second condition holds. OnStartBroadcast clears it
  // once the match has begun, and the third one takes over.
  return PartySetupManager::I().HasMatch() || CustomModeManager::I().IsWaitingForStart() ||
         OngoingMatch::Exists();
}

}  // namespace social
