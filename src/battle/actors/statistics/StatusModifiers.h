#pragma once

#include "battle/actors/statistics/StaticStatistics.h"
#include "data/tables/SkillTables.h"

namespace battle {

// Adds one running status to the modifier of all statistics, or to the one of the weapon alone.
// Percentages are multiplied with each other, and points are added up.
void ApplyEffect(data::EffectKey key, net::EffectValueType valueType, float value,
                 StatisticsModifier& modifier, StatisticsModifier& weaponModifier);

}  // namespace battle
