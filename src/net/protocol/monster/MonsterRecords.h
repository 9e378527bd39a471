/*
 * Declares two broadcasts about monsters. Both name the monster by its UID; the skill command adds
 * the target, the skill with its level, and a direction.
 */
#pragma once

#include "net/protocol/position/Position.h"

namespace net {

struct MonsterDefeatBroadcast : ZarnIUdpRakNetMessage {
  int32_t MonsterUID = 0;
  FIELDS(MonsterUID)
};

struct MonsterSkillCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t MonsterUId = 0;
  int32_t TargetUserId = 0;
  int32_t SkillId = 0;
  int32_t SkillLevel = 0;
  Shared<Position> Direction;
  FIELDS(MonsterUId, TargetUserId, SkillId, SkillLevel, Direction)
};

}  // namespace net
