#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// The direction in which the player moves. Zero stops.
struct MoveCommandRequest : ZarnIUdpRakNetMessage {
  Shared<Position> Direction;
  FIELDS(Direction)
};

struct MoveCommandResponse : EmptyResponse {
  int32_t UserId = 0;
  Shared<Position> UserPostiion;
  FIELDS(BASE(EmptyResponse), UserId, UserPostiion)
};

// The position and direction of a character, chosen by the player or by the server.
struct MoveCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<Position> UserPosition;
  Shared<Position> Direction;
  bool IsServerForceMove = false;
  FIELDS(UserId, UserPosition, Direction, IsServerForceMove)
};

}  // namespace net
