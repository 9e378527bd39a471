#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/transport/Message.h"

namespace net {

// The direction the player steers in (x and z); a direction of zero length means stop.
struct MoveCommandRequest : ZarnIUdpRakNetMessage {
  Shared<Position> Direction;
  FIELDS(Direction)
};

struct MoveCommandResponse : EmptyResponse {
  int32_t UserId = 0;
  Shared<Position> UserPostiion;
  FIELDS(BASE(EmptyResponse), UserId, UserPostiion)
};

// Where a character is and where it is heading; IsServerForceMove marks a move that the server
// imposes.
struct MoveCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<Position> UserPosition;
  Shared<Position> Direction;
  bool IsServerForceMove = false;
  FIELDS(UserId, UserPosition, Direction, IsServerForceMove)
};

}  // namespace net
