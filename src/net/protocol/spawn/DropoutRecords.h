#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/transport/Message.h"

namespace net {

// The point a player picked to land on.
struct DropoutInformRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, DropPosition)
};

// To the picker: its point, the number of registered players, its place in its party.
struct DropoutInformResponse : EmptyResponse {
  Shared<Position> DropPosition;
  int32_t TotalPlayer = 0;
  int32_t MemberOrder = 0;
  FIELDS(BASE(EmptyResponse), DropPosition, TotalPlayer, MemberOrder)
};

// To each other member of the picker's party.
struct DropoutInformBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t MemberOrder = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, MemberOrder, DropPosition)
};

// The player may drop: where it lands.
struct DropoutResponse : EmptyResponse {
  Shared<Position> DropPosition;
  uint8_t TotalPlayer = 0;
  int32_t MemberOrder = 0;
  FIELDS(BASE(EmptyResponse), DropPosition, TotalPlayer, MemberOrder)
};

// To every peer but the dropping player.
struct DropoutBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t MemberOrder = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, MemberOrder, DropPosition)
};

}  // namespace net
