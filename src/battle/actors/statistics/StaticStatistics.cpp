/*
 * Adds up blocks of statistics and applies modifiers to them. Most of the work is a loop over a
 * table that ties a statistic to its multiplier and added value. Hit points are handled separately
 * because they are rounded to integers, and rates because they only have an added value.
 * ApplyModifier is built on the same addition: it adds the block to an empty one and copies the
 * result back.
 */
#include "battle/actors/statistics/StaticStatistics.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Mathf.h"

namespace battle {
namespace {

using Block = StaticStatistics;
using Modifier = StatisticsModifier;

// A statistic with its multiplier and its added value.
struct Scaled {
  float Block::*Statistic;
  float Modifier::*Multiplier;
  float Modifier::*Value;
  // Set for the amount and the times of regeneration. The other statistics may fall below 0, as a
  // defence does when armour reduces it.
  bool IsNeverNegative = false;
};

constexpr Scaled ScaledStatistics[] = {
    {&Block::PhysicalAttack, &Modifier::PhysicalAttackMultiplier, &Modifier::PhysicalAttackValue},
    {&Block::PhysicalDefence, &Modifier::PhysicalDefenceMultiplier,
     &Modifier::PhysicalDefenceValue},
    {&Block::MagicAttack, &Modifier::MagicalAttackMultiplier, &Modifier::MagicalAttackValue},
    {&Block::MagicDefence, &Modifier::MagicalDefenceMultiplier, &Modifier::MagicalDefenceValue},
    {&Block::Dodge, &Modifier::DodgeMultiplier, &Modifier::DodgeValue},
    {&Block::CriticalRate, &Modifier::CriticalRateMultiplier, &Modifier::CriticalRateValue},
    {&Block::AttackSpeed, &Modifier::AttackSpeedMultiplier, &Modifier::AttackSpeedValue},
    {&Block::MovementSpeed, &Modifier::MovementSpeedMultiplier, &Modifier::MovementSpeedValue},
    {&Block::Penetration, &Modifier::PenetrationMultiplier, &Modifier::PenetrationValue},
    {&Block::LifeSteal, &Modifier::LifeStealMultiplier, &Modifier::LifeStealValue},
    {&Block::AttackRange, &Modifier::AttackRangeMultiplier, &Modifier::AttackRangeValue},
    {&Block::SightRange, &Modifier::SightRangeMultiplier, &Modifier::SightRangeValue},
    {&Block::HitPointRegeneration, &Modifier::HitPointRegenerationMultiplier,
     &Modifier::HitPointRegenerationValue, true},
    {&Block::HitPointRegenerationDelay, &Modifier::HitPointRegenerationDelayMultiplier,
     &Modifier::HitPointRegenerationDelayValue, true},
    {&Block::HitPointRegenerationInterval, &Modifier::HitPointRegenerationIntervalMultiplier,
     &Modifier::HitPointRegenerationIntervalValue, true},
};

}  // namespace

// The two saved values survive the assignment. ApplyModifier relies on this, because AddStatistics
// does not carry them into its temporary block. The maximum is taken from HitPoint, whatever the
// target's own maximum says.
void StaticStatistics::Copy(const StaticStatistics& target) {
  const float acceleration = Acceleration;
  const float boosterDropRate = BoosterDropRate;
  *this = target;
  MaxHitPoint = HitPoint;
  Acceleration = acceleration;
  BoosterDropRate = boosterDropRate;
}

void StaticStatistics::AddStatistics(const StaticStatistics& data,
                                     const StatisticsModifier& modifier) {
  // Each addition is rounded by itself, with halves going to the even number: 1.25 * 102 + 10 =
  // 137.5 adds 138.
  HitPoint += int32_t(engine::RoundHalfEven(modifier.HitPointMultiplier * float(data.HitPoint) +
                                            float(modifier.HitPointValue)));
  MaxHitPoint = HitPoint;
  SpareHitPoint += data.SpareHitPoint;
  for (const Scaled& scaled : ScaledStatistics) {
    float& sum = this->*scaled.Statistic;
    // The modifier acts on the added block and not on the sum so far. A sum of 20, a statistic of
    // 100, a multiplier of 1.5 and a value of 10 give 20 + 150 + 10 = 180.
    sum += modifier.*scaled.Multiplier * data.*scaled.Statistic + modifier.*scaled.Value;
    if (scaled.IsNeverNegative) sum = std::max(sum, 0.0f);
  }
  CooldownPercentage += data.CooldownPercentage + modifier.CooldownPercentage;
  CooldownValue += data.CooldownValue + modifier.CooldownValue;
  ExperienceRate += data.ExperienceRate + modifier.ExperienceRateValue;
  // Rounding down means that 1.7 adds 1 and -0.5 takes away 1.
  DropMultiply += data.DropMultiply + int32_t(std::floor(modifier.DropMultiplyValue));
  DropRate += data.DropRate + modifier.DropRateValue;
  ItemMaxStack += data.ItemMaxStack + modifier.ItemMaxStackValue;
  OverchargeRate += data.OverchargeRate + modifier.OverchargeValue;
  DiscountRate += data.DiscountRate + modifier.DiscountValue;
  HitRate += data.HitRate + modifier.HitRateValue;
}

void StaticStatistics::ApplyModifier(const StatisticsModifier& modifier) {
  // Starting from an empty block counts the present values once. Adding this block to itself would
  // count them twice.
  StaticStatistics modified;
  modified.AddStatistics(*this, modifier);
  // The limit applies to the total only, so equipment may go below it while it is being added up.
  // A sum of -70 and -50 ends at -100.
  modified.CooldownPercentage = std::max(modified.CooldownPercentage, -100.0f);
  Copy(modified);
}

}  // namespace battle
