#pragma once

#include "data/tables/ProgressionTables.h"
#include "net/protocol/gameplay/StatisticRecords.h"

namespace peer {

// Returns how much something that a player has done counts for an achievement.
// Without conditions, everything counts. Otherwise each condition names a target, such as
// "Monster", "Item" or "Reward", and may require the "id" of its row. The condition "Value" with
// "max" counts once if the value is between 1 and that number. An example is the place in a match.
int32_t CountFor(const data::Achievement& achievement, const net::UserActionStat& deed);

// Returns whether the same deeds count equally for both achievements.
bool CountTheSame(const data::Achievement& one, const data::Achievement& other);

// Returns whether the best value counts instead of the sum. This is the case for whatever describes
// a player, such as the level, the number of friends and what is worn.
bool IsHighest(net::StatActionKey action);

}  // namespace peer
