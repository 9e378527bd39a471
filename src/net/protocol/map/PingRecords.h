#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/transport/Message.h"

namespace net {

ENUM(ZarnPingType, int32_t, None = -1, EnemySpoted, Retreat, Help, Attack, Defend, Loot);

// A player marks a place on the map.
struct PingRequest : ZarnIUdpRakNetMessage {
  ZarnPingType PingType = {};
  Shared<net::Position> Position;
  FIELDS(PingType, Position)
};

// A mark for the setter's party, the setter included.
struct PingBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t TeamMemberId = 0;
  ZarnPingType PingType = {};
  Shared<net::Position> Position;
  FIELDS(UserId, TeamMemberId, PingType, Position)
};

struct PingResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

}  // namespace net
