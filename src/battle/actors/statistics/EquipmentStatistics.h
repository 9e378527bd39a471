#pragma once

#include <string_view>

#include "battle/actors/statistics/StaticStatistics.h"

namespace data {
struct EquipmentLevel;
}

namespace battle {

// Writes the statistics of one level of a piece of equipment into the block.
void TakeEquipmentLevel(StaticStatistics& block, const data::EquipmentLevel& level);
// Only armour may reduce defence. If a weapon or a monster has a defence below 0, that is an error
// in its row: it counts as 0, and is logged once with the table and the id.
void DropNegativeDefence(StaticStatistics& block, std::string_view table, int32_t id);
// What a card adds. Percentages are taken of the equipment's sum.
StaticStatistics CardStatistics(const data::EquipmentLevel& level, const StaticStatistics& sum);

}  // namespace battle
