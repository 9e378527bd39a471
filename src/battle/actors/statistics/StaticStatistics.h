#pragma once

#include <cstdint>

namespace battle {

// How the running statuses change a block of statistics. Each statistic becomes itself * Multiplier
// + Value.
struct StatisticsModifier {
  float HitPointMultiplier = 1;
  int32_t HitPointValue = 0;
  float PhysicalAttackMultiplier = 1, PhysicalAttackValue = 0;
  float PhysicalDefenceMultiplier = 1, PhysicalDefenceValue = 0;
  float MagicalAttackMultiplier = 1, MagicalAttackValue = 0;
  float MagicalDefenceMultiplier = 1, MagicalDefenceValue = 0;
  float DodgeMultiplier = 1, DodgeValue = 0;
  float CriticalRateMultiplier = 1, CriticalRateValue = 0;
  float AttackSpeedMultiplier = 1, AttackSpeedValue = 0;
  float MovementSpeedMultiplier = 1, MovementSpeedValue = 0;
  float CooldownPercentage = 0, CooldownValue = 0;
  float PenetrationMultiplier = 1, PenetrationValue = 0;
  float LifeStealMultiplier = 1, LifeStealValue = 0;
  float HitPointRegenerationMultiplier = 1, HitPointRegenerationValue = 0;
  float HitPointRegenerationDelayMultiplier = 1, HitPointRegenerationDelayValue = 0;
  float HitPointRegenerationIntervalMultiplier = 1, HitPointRegenerationIntervalValue = 0;
  float AttackRangeMultiplier = 1, AttackRangeValue = 0;
  float SightRangeMultiplier = 1, SightRangeValue = 0;
  float InCurrencyMultiplier = 1, InCurrencyValue = 0;  // money that is picked up or stolen
  float ExperienceRateValue = 0;
  float DropMultiplyValue = 0;
  float DropRateValue = 0;
  int32_t ItemMaxStackValue = 0;
  float OverchargeValue = 0;
  float DiscountValue = 0;
  float HitRateValue = 0;

  void Reset() { *this = {}; }
};

// The statistics that an actor fights with, either of one piece of equipment or the sum of all.
// Chances and rates are in percent.
struct StaticStatistics {
  int32_t HitPoint = 0;  // the maximum, like MaxHitPoint
  int32_t MaxHitPoint = 0;
  int32_t SpareHitPoint = 0;  // hit points while knocked down; with 0 the actor dies at once
  float PhysicalAttack = 0;
  float PhysicalDefence = 0;
  float MagicAttack = 0;
  float MagicDefence = 0;
  float Dodge = 0;
  float CriticalRate = 0;
  float AttackSpeed = 0;    // divides the duration of normal attacks
  float MovementSpeed = 0;  // metres a second
  float AttackRange = 0;
  float SightRange = 0;
  float Acceleration = 0;  // set by area effects; not used in calculations
  float HitRate = 0;       // a negative rate is the percentage of normal attacks that miss
  float CooldownPercentage = 0;
  float CooldownValue = 0;  // seconds
  float Penetration = 0;
  float LifeSteal = 0;
  float HitPointRegeneration = 0;          // hit points regained in each step
  float HitPointRegenerationDelay = 0;     // seconds without harm before the first step
  float HitPointRegenerationInterval = 0;  // seconds between steps
  float BoosterDropRate = 0;               // set by the match; not used in calculations
  float ExperienceRate = 0;
  float DropRate = 0;
  int32_t DropMultiply = 0;
  int32_t ItemMaxStack = 0;
  float OverchargeRate = 0;
  float DiscountRate = 0;

  void Reset() { *this = {}; }
  // Copies everything except the acceleration and the booster's drop rate.
  void Copy(const StaticStatistics& target);
  void AddStatistics(const StaticStatistics& data, const StatisticsModifier& modifier);
  void ApplyModifier(const StatisticsModifier& modifier);
};

}  // namespace battle
