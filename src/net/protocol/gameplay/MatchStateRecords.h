#pragma once

#include "framework/actor/ZarnCharacterType.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/UserFullDetail.h"
#include "net/protocol/position/Position.h"

namespace net {

// Identifies a client to the battle server, by the party's room and the player.
struct RegisterRequest : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  int32_t UserId = 0;
  FIELDS(RoomId, UserId)
};

// The player's record, the other players in view, and the state of the match.
struct RegisterResponse : EmptyResponse {
  Shared<net::UserFullDetail> UserFullDetail;
  List<Shared<net::UserFullDetail>> AnotherUserFullDetails;
  List<int32_t> PartyUserIds;
  float CurrentTime = 0;
  MatchTimeState TimeState = {};
  uint8_t TotalPlayer = 0;
  int32_t MapId = 0;
  List<int32_t> WeaponList;
  int32_t DefaultWeapon = 0;
  ZarnMatchType MatchType = {};
  EnterMode PlayerState = {};
  uint8_t ObserverNumber = 0;
  FIELDS(BASE(EmptyResponse), UserFullDetail, AnotherUserFullDetails, PartyUserIds, CurrentTime,
         AS(Wire::Int, TimeState), TotalPlayer, MapId, WeaponList, DefaultWeapon, MatchType,
         PlayerState, ObserverNumber)
};

// A player has joined. Spectators receive it for the player whom they follow now.
struct RegisterBroadcast : ZarnIUdpRakNetMessage {
  Shared<net::UserFullDetail> UserFullDetail;
  uint8_t TotalPlayer = 0;
  framework::ZarnCharacterType CharacterType = {};
  EnterMode PlayerState = {};
  uint8_t ObserverNumber = 0;
  FIELDS(UserFullDetail, TotalPlayer, CharacterType, PlayerState, ObserverNumber)
};

// Leaving a match is sent as an EmptyRequest.
struct UserLeaveRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct UserLeaveResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// Includes the number of remaining spectators and players.
struct UserLeaveBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  uint8_t ObserverNumber = 0;
  uint8_t TotalPlayer = 0;
  FIELDS(UserId, ObserverNumber, TotalPlayer)
};

// Sent by the hall to ask whether a player can return to a running match.
struct CheckResumeSessionRequest : ZarnIUdpRakNetMessage {
  int32_t UId = 0;
  FIELDS(UId)
};

struct CheckResumeSessionResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// The number of remaining players, the player's kills, and the present and next safe zone.
struct UpdateGameStateResponse : ZarnIUdpRakNetMessage {
  uint8_t CurrentPlayer = 0;
  uint8_t KillAmount = 0;
  Shared<Position> ZonePosition;
  float ZoneScale = 0;
  Shared<Position> NextZonePosition;
  float NextZoneScale = 0;
  float StateCurrentTime = 0;
  float StateDuration = 0;
  PlayZoneState ZoneState = {};
  bool IsShrinked = false;
  FIELDS(CurrentPlayer, KillAmount, ZonePosition, ZoneScale, NextZonePosition, NextZoneScale,
         StateCurrentTime, StateDuration, ZoneState, IsShrinked)
};

struct MatchTimeBroadcast : ZarnIUdpRakNetMessage {
  float CurrentTime = 0;
  MatchTimeState TimeState = {};
  FIELDS(CurrentTime, AS(Wire::Int, TimeState))
};

struct SendTotalPlayerBroadcast : ZarnIUdpRakNetMessage {
  uint8_t RemainingPlayer = 0;
  FIELDS(RemainingPlayer)
};

struct PartyInfoBroadcast : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  List<int32_t> UserIds;
  List<int32_t> LeavingUserIds;
  FIELDS(PartyId, UserIds, LeavingUserIds)
};

struct PartyInfo : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  List<int32_t> MemberIds;
  FIELDS(PartyId, MemberIds)
};

// All parties of the match.
struct SendPartyInfoBroadcast : ZarnIUdpRakNetMessage {
  List<Shared<PartyInfo>> PartyList;
  FIELDS(PartyList)
};

// Changes the class by its weapon.
struct ChangeClassRequest : ZarnIUdpRakNetMessage {
  int32_t WeaponId = 0;
  FIELDS(WeaponId)
};

struct ChangeClassResponse : EmptyResponse {
  uint8_t ClassId = 0;
  FIELDS(BASE(EmptyResponse), ClassId)
};

// A player has changed class. The new number of slots is only valid above 0.
struct ChangeClassBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t WeaponId = 0;
  int32_t NewMaxSlot = 0;
  FIELDS(UserId, WeaponId, NewMaxSlot)
};

// A spectator changes from one player to another.
struct SpectatorRequest : ZarnIUdpRakNetMessage {
  int32_t TargetId = 0;
  int32_t PreviousId = 0;
  EnterMode PlayerState = {};
  FIELDS(TargetId, PreviousId, PlayerState)
};

// Revives a team mate who is knocked down.
struct RescueRequest : ZarnIUdpRakNetMessage {
  int32_t RescuerUid = 0;
  int32_t TargetUid = 0;
  FIELDS(RescuerUid, TargetUid)
};

// The rescue lasts Time seconds.
struct StartRescueBroadcast : ZarnIUdpRakNetMessage {
  int32_t RescuerUid = 0;
  int32_t TargetUid = -1;
  float Time = 0;
  FIELDS(RescuerUid, TargetUid, Time)
};

struct FinishRescueBroadcast : ZarnIUdpRakNetMessage {
  int32_t RescuerUid = 0;
  int32_t TargetUid = 0;
  FIELDS(RescuerUid, TargetUid)
};

// A rescue or the use of an item was interrupted.
struct CancelInteractBroadcast : ZarnIUdpRakNetMessage {
  int32_t Uid = 0;
  int32_t TargetUid = -1;
  FIELDS(Uid, TargetUid)
};

}  // namespace net
