/*
 * Describes how a party forms, chooses a mode and gets into a match. An invitation leads to a join
 * request that names the inviter; the response describes the whole party, while the broadcast
 * carries just one player. The mode can be changed and a search begun or cancelled, until a found
 * match counts down and the start broadcast names the server. Game modes and players are held by
 * shared handle, so copying a record copies the handle and not the object.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/lobby/GameMode.h"
#include "net/protocol/player/UserData.h"

namespace net {

// The first value is 0, so an InviteBoardPlayer, which initialises its type with {}, starts as
// UserInviteData_None.
ENUM(InviteBoardPlayerType, int32_t, UserInviteData_None, UserInviteData_Inviting,
     UserInviteData_Party, UserInviteData_Battle);
// Counts from 1: Busy is 2, Ready is 3, and 0 is no state. A field of this type therefore needs an
// explicit initial value, as in MemberInformation.
ENUM(RoomState, int32_t, Idle = 1, Busy, Ready);

// A plain struct without a field list, so it is not a message by itself.
struct MemberInformation {
  int32_t UserId = 0;
  RoomState State = RoomState::Idle;
};

// Accepts an invitation from this player.
struct JoinRoomRequest : ZarnIUdpRakNetMessage {
  int32_t InviterId = 0;
  FIELDS(InviterId)

  JoinRoomRequest() = default;
  explicit JoinRoomRequest(int32_t inviterId) : InviterId(inviterId) {}
};

// The joined party: its leader, its members and its mode.
struct JoinRoomResponse : EmptyResponse {
  Shared<UserData> UserDetailData;
  int32_t OwnerId = 0;
  List<Shared<UserData>> UserLobbyDetailList;
  Shared<GameMode> Mode;
  int32_t PartyId = 0;
  FIELDS(BASE(EmptyResponse), UserDetailData, OwnerId, UserLobbyDetailList, Mode, PartyId)
};

struct JoinRoomBroadcast : ZarnIUdpRakNetMessage {
  Shared<UserData> Data;
  int32_t PartyId = 0;
  FIELDS(Data, PartyId)

  JoinRoomBroadcast() = default;
  // Takes over the handle; the player data itself is not copied.
  JoinRoomBroadcast(Shared<UserData> detail, int32_t partyId)
      : Data(std::move(detail)), PartyId(partyId) {}
};

struct LeaveRoomResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// The player who has left the party, and its present leader.
struct LeaveRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t OwnerId = 0;
  int32_t UserId = 0;
  bool IsRoomReady = false;
  FIELDS(OwnerId, UserId, IsRoomReady)

  LeaveRoomBroadcast() = default;
  LeaveRoomBroadcast(int32_t ownerId, int32_t userId, bool isRoomReady)
      : OwnerId(ownerId), UserId(userId), IsRoomReady(isRoomReady) {}
};

struct KickRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct KickBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct UserInviteRequest : ZarnIUdpRakNetMessage {
  // The invited player. JoinRoomRequest goes the other way and names the inviter.
  int32_t UserId = 0;
  Shared<GameMode> Mode;
  FIELDS(UserId, Mode)
};

struct UserInviteResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

struct InviteBoardPlayer : ZarnIUdpRakNetMessage {
  // The member has the name of its type and hides it within the struct, hence the net:: qualifier.
  Shared<net::UserData> UserData;
  net::InviteBoardPlayerType InviteBoardPlayerType = {};
  float CooldownInviteLeft = 0;
  FIELDS(UserData, InviteBoardPlayerType, CooldownInviteLeft)
};

// The players who can be invited.
struct InviteBoardResponse : EmptyResponse {
  List<Shared<InviteBoardPlayer>> Friends;
  List<Shared<InviteBoardPlayer>> All;
  FIELDS(BASE(EmptyResponse), Friends, All)
};

struct UpdatePartyGameModeRequest : ZarnIUdpRakNetMessage {
  Shared<net::GameMode> GameMode;
  FIELDS(GameMode)

  UpdatePartyGameModeRequest() = default;
  // Explicit, so that a game mode handle does not silently turn into a request.
  explicit UpdatePartyGameModeRequest(Shared<net::GameMode> gameMode)
      : GameMode(std::move(gameMode)) {}
};

struct UpdatePartyGameModeBroadcast : ZarnIUdpRakNetMessage {
  Shared<net::GameMode> GameMode;
  FIELDS(GameMode)
};

struct CreateRoomRequest : ZarnIUdpRakNetMessage {
  Shared<net::GameMode> GameMode;
  FIELDS(GameMode)
};

struct FindMatchRequest : ZarnIUdpRakNetMessage {
  Shared<net::GameMode> GameMode;
  FIELDS(GameMode)
};

// A match was found. Contains the seconds until it starts.
struct MatchFoundResponse : EmptyResponse {
  int32_t ReadyTime = 0;
  FIELDS(BASE(EmptyResponse), ReadyTime)
};

// If Success is false, the match was cancelled.
struct MatchFoundBroadcast : ZarnIUdpRakNetMessage {
  // This record has no response base, so it needs a success flag of its own.
  bool success = false;
  int32_t ReadyTime = 0;
  FIELDS(success, ReadyTime)
};

struct CancelFindMatchRequest : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  FIELDS(RoomId)

  CancelFindMatchRequest() = default;
  explicit CancelFindMatchRequest(int32_t roomId) : RoomId(roomId) {}
};

// Success is sent twice, and the second value is valid.
struct CancelFindMatchResponse : EmptyResponse {
  // The base contributes Success once, and naming it in this list adds the second. Without it the
  // message would be shorter and no longer fit the format.
  FIELDS(BASE(EmptyResponse), Success)
};

struct CancelFindMatchBroadcast : ZarnIUdpRakNetMessage {
  // Listed once here, because there is no base that contributes it too.
  bool Success = false;
  FIELDS(Success)
};

// The battle server to connect to.
struct StartGameBroadcast : ZarnIUdpRakNetMessage {
  std::string Ip;
  uint16_t Port = 0;
  uint16_t VoicePort = 0;
  FIELDS(Ip, Port, VoicePort)

  StartGameBroadcast() = default;
  StartGameBroadcast(std::string ip, uint16_t port, uint16_t voicePort)
      : Ip(std::move(ip)), Port(port), VoicePort(voicePort) {}
};

}  // namespace net
