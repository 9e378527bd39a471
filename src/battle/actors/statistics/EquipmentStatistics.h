#pragma once

#include <string_view>

#include "battle/actors/statistics/StaticStatistics.h"

namespace data {
struct EquipmentLevel;
}

namespace battle {

// Writes what one level of a piece of equipment gives into a block.
void TakeEquipmentLevel(StaticStatistics& block, const data::EquipmentLevel& level);
// Armour may take defence away, but a weapon or a monster that starts below 0 is a mistake in its
// row: it counts as 0, and is logged once under the name of the row's table and its id.
void DropNegativeDefence(StaticStatistics& block, std::string_view table, int32_t id);
// What a card adds. One that counts in percent takes them of the equipment's sum.
StaticStatistics CardStatistics(const data::EquipmentLevel& level, const StaticStatistics& sum);

}  // namespace battle
