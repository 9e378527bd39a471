#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// A byte, so that None comes through.
ENUM(ZarnPingType, int8_t, None = -1, EnemySpoted, Retreat, Help, Attack, Defend, Loot);

// Marks a place on the map.
struct PingRequest : ZarnIUdpRakNetMessage {
  ZarnPingType PingType = {};
  Shared<net::Position> Position;
  FIELDS(PingType, Position)
};

// A party's mark, for the setter too.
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
