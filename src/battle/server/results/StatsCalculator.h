#pragma once

#include "battle/server/results/ActivityValues.h"
#include "net/protocol/gameplay/StatisticRecords.h"

namespace battle::server {

// Lists a player's actions in the form that the backend uses for quests and achievements.
class StatsCalculator {
 public:
  // The weapon is the one that the player has at the end.
  static engine::List<engine::Shared<net::UserActionStat>> CalculateUserActionStats(
      const Performance& player, int32_t weaponId, int32_t totalRegisterPlayer, int32_t gradeId);
};

}  // namespace battle::server
