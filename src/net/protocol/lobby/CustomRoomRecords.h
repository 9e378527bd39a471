/*
 * Describes the messages that open, fill, start and close a custom room. Requests carry what the
 * sender chooses, and broadcasts carry the resulting change, in which a member is a party rather
 * than a single player. A join response holds the whole room, and later broadcasts add, update or
 * remove single parties of it. FIELDS lists the content of a record, and BASE puts the success and
 * error part of a response first.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/PartyGameData.h"
#include "net/protocol/lobby/GameMode.h"

namespace net {

struct CreateCustomRoomRequest : ZarnIUdpRakNetMessage {
  std::string Password;
  EnterMode PlayerState = {};
  Shared<GameMode> GameModeData;
  // The password is listed with Wire::Secret here and in the join request, so a change to one has
  // to be made in the other.
  FIELDS(AS(Wire::Secret, Password), PlayerState, GameModeData)
};

struct CreateCustomRoomResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// The new room with its first party.
struct CreateCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  int32_t HostId = 0;
  EnterMode PlayerState = {};
  Shared<GameMode> GameModeData;
  // One party is enough for a new room; JoinCustomRoomResponse has a list instead.
  Shared<PartyGameData> PartyInfo;
  FIELDS(RoomId, HostId, PlayerState, GameModeData, PartyInfo)
};

struct JoinCustomRoomRequest : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  std::string Password;
  EnterMode PlayerState = {};
  FIELDS(RoomId, AS(Wire::Secret, Password), PlayerState)
};

// The room and the parties in it.
struct JoinCustomRoomResponse : EmptyResponse {
  int32_t RoomId = 0;
  int32_t HostId = 0;
  EnterMode PlayerState = {};
  Shared<GameMode> GameModeData;
  List<Shared<PartyGameData>> PartyInfoList;
  FIELDS(BASE(EmptyResponse), RoomId, HostId, PlayerState, GameModeData, PartyInfoList)
};

struct JoinCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  Shared<PartyGameData> Data;
  FIELDS(Data)
};

struct UpdatePartyCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  // The same content as in a join, so only the record type tells an update from a new party.
  Shared<PartyGameData> Data;
  FIELDS(Data)
};

// Carries no party id, so the content alone does not say who leaves; the broadcast does.
struct ExitCustomRoomRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct ExitCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  FIELDS(PartyId)
};

struct ReadyCustomRoomRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct ReadyCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  FIELDS(PartyId)
};

struct UnReadyCustomRoomRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct UnReadyCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  FIELDS(PartyId)
};

// Unlike the exit request, this has to name the party it is about.
struct KickCustomRoomRequest : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  FIELDS(PartyId)
};

struct KickCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t PartyId = 0;
  FIELDS(PartyId)
};

struct StartCustomRoomRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

// Adds nothing to the base; the ready time comes with the broadcast.
struct FindCustomRoomResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

struct FindCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  int32_t ReadyTime = 0;
  FIELDS(ReadyTime)
};

// The battle server to connect to.
struct StartCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  // There is one address for both ports.
  std::string Ip;
  uint16_t Port = 0;
  uint16_t VoicePort = 0;
  FIELDS(Ip, Port, VoicePort)
};

struct DestroyCustomRoomRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct DestroyCustomRoomBroadcast : ZarnIUdpRakNetMessage {
  FIELDS()
};

}  // namespace net
