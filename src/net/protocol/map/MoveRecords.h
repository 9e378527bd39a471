#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// Where the player steers; a zero direction stops.
struct MoveCommandRequest : ZarnIUdpRakNetMessage {
  Shared<Position> Direction;
  FIELDS(Direction)
};

struct MoveCommandResponse : EmptyResponse {
  int32_t UserId = 0;
  Shared<Position> UserPostiion;
  FIELDS(BASE(EmptyResponse), UserId, UserPostiion)
};

// Where a character is and where it goes, by its own will or the server's.
struct MoveCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<Position> UserPosition;
  Shared<Position> Direction;
  bool IsServerForceMove = false;
  FIELDS(UserId, UserPosition, Direction, IsServerForceMove)
};

}  // namespace net
