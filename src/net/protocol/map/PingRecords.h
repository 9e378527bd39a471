#pragma once

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/position/Position.h"

namespace net {

// Sent as a byte, so that None (-1) is possible.
ENUM(ZarnPingType, int8_t, None = -1, EnemySpoted, Retreat, Help, Attack, Defend, Loot);

// Marks a place on the map.
struct PingRequest : ZarnIUdpRakNetMessage {
  ZarnPingType PingType = {};
  Shared<net::Position> Position;
  FIELDS(PingType, Position)
};

// A ping for the party, including the sender.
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
