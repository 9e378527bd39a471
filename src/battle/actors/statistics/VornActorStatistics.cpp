/*
 * Keeps an actor's statistics in step with its equipment, cards, statuses and bonuses.
 * CalculateStatistics rebuilds the total from the base blocks each time instead of changing the
 * last result, so a source that is gone leaves no trace. A changed base block is recalculated at
 * once, while bonuses are added or marked as ended first and taken up by a later tick or
 * recalculation. Bonuses that depend on a hit or an event stay out of the total, and
 * CheckBonusStatistic sums them on request. A separate table of markers decides which casts the
 * actor is exempt from.
 */
#include "battle/actors/statistics/VornActorStatistics.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/statistics/EquipmentStatistics.h"
#include "battle/actors/statistics/StatusModifiers.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

using data::EffectKey;
using data::RefAttribute;
using data::TargetType;

// The speed in metres per second at which the running animation plays at normal speed.
constexpr float RunClipSpeed = 3;

// The statistics that automatic bonuses can change.
constexpr std::pair<EffectKey, float StaticStatistics::*> BonusStatistics[] = {
    {EffectKey::PATK, &StaticStatistics::PhysicalAttack},
    {EffectKey::MATK, &StaticStatistics::MagicAttack},
    {EffectKey::PDEF, &StaticStatistics::PhysicalDefence},
    {EffectKey::MDEF, &StaticStatistics::MagicDefence},
    {EffectKey::MSPD, &StaticStatistics::MovementSpeed},
    {EffectKey::ASPD, &StaticStatistics::AttackSpeed},
    {EffectKey::CritRate, &StaticStatistics::CriticalRate},
    {EffectKey::Dodge, &StaticStatistics::Dodge},
    {EffectKey::Penetration, &StaticStatistics::Penetration},
    {EffectKey::LifeSteal, &StaticStatistics::LifeSteal},
};

}  // namespace

void VornActorStatistics::Tick(float deltaTime) {
  // Hit points change over time only where the rules are applied, but bonuses are followed
  // everywhere.
  if (framework::AppliesRules()) {
    m_Recovery.HPRegeneration(deltaTime);
    m_Recovery.KnockdownDamageOverTime(deltaTime);
  }
  if (!m_Bonuses.empty()) TickBonuses();
}

void VornActorStatistics::TickBonuses() {
  // While the actor is down or dead, automatic bonuses keep their last number.
  if (CurrentDynamicStatistics.IsDead || CurrentDynamicStatistics.IsIncapacitated) return;
  // Ended bonuses leave the list here. Their removal counts as a change, so that their share
  // disappears from the total.
  bool hasChanged = std::erase_if(m_Bonuses, [](const auto& bonus) { return bonus.IsEnded; }) > 0;
  // The operator |= evaluates its right side every time. With || the first change would keep the
  // remaining bonuses from being ticked.
  for (BonusStatisticData& bonus : m_Bonuses) hasChanged |= bonus.Tick(m_Self);
  if (hasChanged) CalculateStatistics();
}

void VornActorStatistics::CalculateStatistics() {
  StatisticsModifier weaponModifier;
  GatherModifiers(weaponModifier);
  StaticStatistics sum = SumUp(weaponModifier);
  DynamicStatistics& state = CurrentDynamicStatistics;
  if (state.IsIncapacitated) {
    // A knocked-down actor lives on its spare hit points, so they become the maximum, and the
    // ratio of hit points carries over to them.
    if (sum.SpareHitPoint > 0) sum.HitPoint = sum.SpareHitPoint;
    sum.MovementSpeed *= data::GameConfigModel::I().KnockDownSpeed;
  }
  // This has to come before the copy, because it needs the old maximum to work out the ratio.
  state.ChangeStaticStatistics(CurrentStaticStatistics, sum);
  CurrentStaticStatistics.Copy(sum);
  // The inner maximum keeps the upper bound from falling below 0, which std::clamp does not allow.
  state.HitPoint = std::clamp(state.HitPoint, 0, std::max(sum.HitPoint, 0));

  // The calls from here on run after the copy, so whatever they read from this object is already
  // new. A speed of 4.5 plays the animation at 1.5.
  m_Self.AC->SetFloat("movespeed", sum.MovementSpeed / RunClipSpeed);
  m_Self.OnHitPoint(HitPointRatio());
  m_Self.OnStatisticsCalculated(*this);
  m_Self.ActorSkill().UpdateSkillCooldown();
}

void VornActorStatistics::GatherModifiers(StatisticsModifier& weaponModifier) {
  m_FinalModifier.Reset();
  for (const Shared<EffectTinker>& status : m_Self.ActorStatusEffect().Tinkers()) {
    // A status with a condition is handled as a bonus instead.
    if (!status->IsRunning() || status->RefSkillEffect->RefAttribute != RefAttribute::None)
      continue;
    ApplyEffect(status->RefEffect->Key, status->ValueType, status->Value, m_FinalModifier,
                weaponModifier);
  }
}

// The order decides what a percentage refers to: cards to the bare equipment, statuses to
// equipment with cards, and bonuses to all of that. An attack of 100 with a card of 10 percent, a
// status of 20 percent and a bonus of 5 percent becomes 110, then 132, then 138.6.
StaticStatistics VornActorStatistics::SumUp(const StatisticsModifier& weaponModifier) {
  const StatisticsModifier neutral;
  StaticStatistics sum;
  for (const auto& [subType, block] : m_BaseStatistics) {
    sum.AddStatistics(block, subType == net::EquipmentSubType::Weapon ? weaponModifier : neutral);
  }
  ApplyCardEffect(sum);
  sum.ApplyModifier(m_FinalModifier);
  ApplyBonusStatistic(sum);
  return sum;
}

void VornActorStatistics::ApplyCardEffect(StaticStatistics& sum) const {
  // Percentages refer to this copy, so cards do not build on each other. Two cards of 10 percent
  // turn 100 into 120, not 121.
  const StaticStatistics equipment = sum;
  for (const auto& [part, card] : CardDict) {
    if (!card || card->EquipmentLevels.IsNoneOrEmpty()) continue;
    // The last level in the card's list counts. The empty braces are a neutral modifier.
    sum.AddStatistics(CardStatistics(*card->EquipmentLevels.Items().back(), equipment), {});
  }
}

void VornActorStatistics::ApplyBonusStatistic(StaticStatistics& sum) {
  for (const auto& [key, statistic] : BonusStatistics) {
    // The additions are collected first, so that each bonus sees the same statistic. Two bonuses
    // of 10 percent on 200 give 240, not 242.
    float added = 0;
    for (BonusStatisticData& bonus : m_Bonuses) {
      if (!bonus.IsAutoUpdate || bonus.EffectKey != key) continue;
      added += bonus.CalculateBonusStatistic(m_Self, sum.*statistic, nullptr, RefAttribute::None);
    }
    sum.*statistic += added;
  }
}

// Both blocks are cleared, so a recalculation finds no old maximum and fills up the hit points.
// Without it they stay at 0 until the next one.
void VornActorStatistics::Reset(bool recalculate) {
  IsSpar = true;
  CurrentDynamicStatistics.Reset();
  CurrentStaticStatistics.Reset();
  if (recalculate) CalculateStatistics();
}

void VornActorStatistics::Clear() {
  m_BaseStatistics.clear();
  m_Bonuses.clear();
  m_UnTargetDict.clear();
  m_FinalModifier.Reset();
  m_Recovery.Reset();
  CardDict.clear();
  RescuerDict.clear();
  OverDistance = 0;
  KnockdownDamageValue = int32_t(std::floor(data::GameConfigModel::I().KnockdownDamageValue));
  // Reset keeps this flag, so it has to be cleared separately.
  CurrentDynamicStatistics.DebugIgnoreZoneDamage = false;
  // There are no base blocks left to add up, so nothing is recalculated.
  Reset(false);
}

StaticStatistics& VornActorStatistics::GetBaseStatistics(net::EquipmentSubType type) {
  // A missing block is created empty. Whoever writes through the reference has to start the
  // recalculation, unlike with SetBaseStatistics.
  return m_BaseStatistics[type];
}

void VornActorStatistics::SetBaseStatistics(net::EquipmentSubType type,
                                            const StaticStatistics& stat) {
  m_BaseStatistics[type] = stat;
  CalculateStatistics();
}

void VornActorStatistics::UnsetStatistics(net::EquipmentSubType type) {
  m_BaseStatistics.erase(type);
  CalculateStatistics();
}

float VornActorStatistics::HitPointRatio() const {
  // This also avoids a division by 0 before the first calculation.
  if (CurrentStaticStatistics.HitPoint < 1) return 0;
  return engine::Clamp01(float(CurrentDynamicStatistics.HitPoint) /
                         float(CurrentStaticStatistics.HitPoint));
}

// The status and the statistic together identify a bonus. The pointer leads into m_Bonuses, so use
// it before the list changes.
BonusStatisticData* VornActorStatistics::FindBonus(int32_t effectTinkerId, EffectKey effectKey) {
  const auto found = std::ranges::find_if(m_Bonuses, [&](const BonusStatisticData& bonus) {
    return bonus.EffectTinkerId == effectTinkerId && bonus.EffectKey == effectKey;
  });
  return found == m_Bonuses.end() ? nullptr : &*found;
}

// A bonus that is already present is replaced, which also revives one that has ended but is still
// in the list.
void VornActorStatistics::AddBonusStatistic(BonusStatisticData bonus) {
  BonusStatisticData* present = FindBonus(bonus.EffectTinkerId, bonus.EffectKey);
  if (!present) {
    present = &m_Bonuses.emplace_back();
    // A new bonus that is not automatic first has to wait for its refresh time. When it is
    // renewed, the wait that is already running continues.
    present->TimeActivate = engine::Time::Now();
  }
  bonus.RefreshTime = std::max(bonus.RefreshTime, 0.0f);
  bonus.IsAutoUpdate = BonusStatisticData::IsAutomatic(bonus.RefAttribute);
  // An automatic bonus is evaluated at once.
  bonus.TimeActivate =
      bonus.IsAutoUpdate ? -std::numeric_limits<double>::infinity() : present->TimeActivate;
  if (bonus.RefAttribute == RefAttribute::SkillStack) {
    // Each renewal adds one stack up to RefValue: with a limit of 3 the count goes 1, 2, 3, 3.
    bonus.ExConditionValue =
        std::max(std::min(present->ExConditionValue + 1, bonus.RefValue), 0.0f);
  }
  *present = bonus;
}

void VornActorStatistics::RemoveBonusStatistic(int32_t effectTinkerId, EffectKey effectKey) {
  if (BonusStatisticData* bonus = FindBonus(effectTinkerId, effectKey)) {
    // An automatic bonus adds nothing from now on, even if the statistics are recalculated before
    // the entry is erased. Stacks start again from 1 if it is revived.
    bonus->ExConditionValue = 0;
    bonus->IsEnded = true;
  }
}

float VornActorStatistics::CheckBonusStatistic(EffectKey effectKey, ActorRef target,
                                               float mainStat) {
  return SumBonuses(effectKey, mainStat, target, RefAttribute::None);
}

// This form is for events without a target, so conditions on the target's status do not hold here.
float VornActorStatistics::CheckBonusStatistic(EffectKey effectKey, RefAttribute refAttribute,
                                               float mainStat) {
  return SumBonuses(effectKey, mainStat, nullptr, refAttribute);
}

float VornActorStatistics::SumBonuses(EffectKey key, float mainStat, ActorRef target,
                                      RefAttribute refAttribute) {
  float sum = 0;
  for (BonusStatisticData& bonus : m_Bonuses) {
    // Automatic bonuses are already part of the current statistics and would count twice.
    if (bonus.IsAutoUpdate || bonus.EffectKey != key) continue;
    sum += bonus.CalculateBonusStatistic(m_Self, mainStat, target, refAttribute);
  }
  return sum;
}

void VornActorStatistics::AddUnTarget(int32_t effectTinkerId, RefAttribute refAttribute) {
  // An attribute other than these two exempts the actor from both kinds. A status that is added
  // again replaces its own marker.
  m_UnTargetDict[effectTinkerId] = refAttribute == RefAttribute::Single ? UnTargetType::Single
                                   : refAttribute == RefAttribute::AreaOfEffect
                                       ? UnTargetType::AreaOfEffect
                                       : UnTargetType::All;
}

bool VornActorStatistics::IsUnTarget(ActorRef caster, TargetType targetType) const {
  if (m_UnTargetDict.empty() || !caster) return false;
  if (targetType == TargetType::All) return true;
  // An actor also belongs to its own party, so the case of a cast on itself is tested before the
  // two aims.
  const bool isSelf = caster == &m_Self;
  const bool isAlly = caster->PartyId() == m_Self.PartyId();
  const bool aimsAtOne = HasAny(targetType, isAlly ? TargetType::Ally : TargetType::Enemy);
  const bool aimsAtMany = HasAny(targetType, isAlly ? TargetType::Allies : TargetType::Enemies);
  return std::ranges::any_of(m_UnTargetDict, [&](const auto& entry) {
    const UnTargetType marker = entry.second;
    if (marker == UnTargetType::All) return true;
    if (isSelf) return HasAny(targetType, TargetType::Self);
    // A type that names both one and many is judged as a cast at one. An enemy's cast at Enemies
    // alone passes a Single marker and is stopped by an AreaOfEffect marker.
    if (aimsAtOne) return marker == UnTargetType::Single;
    return aimsAtMany && marker == UnTargetType::AreaOfEffect;
  });
}

}  // namespace battle
