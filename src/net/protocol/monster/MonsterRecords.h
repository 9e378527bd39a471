#pragma once

#include "net/protocol/position/PositionRecords.h"
#include "net/transport/Message.h"

namespace net {

// A monster was defeated.
struct MonsterDefeatBroadcast : ZarnIUdpRakNetMessage {
  int32_t MonsterUID = 0;
  FIELDS(MonsterUID)
};

// A monster uses a skill on a player.
struct MonsterSkillCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t MonsterUId = 0;
  int32_t TargetUserId = 0;
  int32_t SkillId = 0;
  int32_t SkillLevel = 0;
  Shared<Position> Direction;
  FIELDS(MonsterUId, TargetUserId, SkillId, SkillLevel, Direction)
};

}  // namespace net
