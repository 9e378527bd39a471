#pragma once

#include "battle/actors/statistics/StaticStatistics.h"
#include "data/tables/SkillTables.h"

namespace battle {

// Adds one running status to the modifier of all statistics, or to that of the weapon alone.
// Percentages multiply each other and points add up.
void ApplyEffect(data::EffectKey key, net::EffectValueType valueType, float value,
                 StatisticsModifier& modifier, StatisticsModifier& weaponModifier);

}  // namespace battle
