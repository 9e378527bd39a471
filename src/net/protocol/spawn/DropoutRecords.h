#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// Where a player wants to land.
struct DropoutInformRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, DropPosition)
};

struct DropoutInformResponse : EmptyResponse {
  Shared<Position> DropPosition;
  int32_t TotalPlayer = 0;
  int32_t MemberOrder = 0;
  FIELDS(BASE(EmptyResponse), DropPosition, TotalPlayer, MemberOrder)
};

// Where a member of the party wants to land.
struct DropoutInformBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t MemberOrder = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, MemberOrder, DropPosition)
};

// The player drops now and lands at this position.
struct DropoutResponse : EmptyResponse {
  Shared<Position> DropPosition;
  uint8_t TotalPlayer = 0;
  int32_t MemberOrder = 0;
  FIELDS(BASE(EmptyResponse), DropPosition, TotalPlayer, MemberOrder)
};

// Another player drops.
struct DropoutBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t MemberOrder = 0;
  Shared<Position> DropPosition;
  FIELDS(UserId, MemberOrder, DropPosition)
};

}  // namespace net
