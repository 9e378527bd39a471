#pragma once

#include "battle/actors/statistics/StaticStatistics.h"

namespace data {
struct EquipmentLevel;
}

namespace battle {

// Writes what one level of a piece of equipment gives into a block.
void TakeEquipmentLevel(StaticStatistics& block, const data::EquipmentLevel& level);
// What a card adds. One that counts in percent takes them of the equipment's sum.
StaticStatistics CardStatistics(const data::EquipmentLevel& level, const StaticStatistics& sum);

}  // namespace battle
