#pragma once

#include "data/tables/ProgressionTables.h"
#include "net/protocol/gameplay/StatisticRecords.h"

namespace peer {

// How often something that a player has done counts for an achievement.
//
// Without conditions everything counts. Otherwise each condition names what it must have been done
// to: a "Monster", "Item", "Reward" and so on, with the "id" of its row or without. "Value" with
// "max" counts once where the value lies between 1 and that number, such as a place in a match.
int32_t CountFor(const data::Achievement& achievement, const net::UserActionStat& deed);

// Whether the best value so far counts, in place of the sum: a level, or how many friends there
// are.
bool IsHighest(net::StatActionKey action);

}  // namespace peer
