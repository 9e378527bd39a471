/*
 * Turns the condition of a bonus into a number and multiplies the bonus's value by it. The number
 * is a count, such as actors nearby or steps of lost hit points, or 1 for a condition that simply
 * holds. Automatic conditions are evaluated through Tick, which keeps the last number in
 * ExConditionValue. The others are evaluated inside CalculateBonusStatistic, with the target or
 * attribute that the caller passes. Both ways lead through GetConditionValue, where a successful
 * evaluation starts the refresh time and so holds back the next one.
 */
#include "battle/actors/statistics/BonusStatisticData.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/skills/Belongings.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {
namespace {

using data::EffectGroup;
using Condition = data::RefAttribute;

void FindAround(ActorList& found, VornActorBase& actor, float radius, data::TargetType type) {
  ObjectManager::GetActorAround(found, &actor, actor.Position(), radius,
                                {.Type = type,
                                 .Status = AnyLivingTarget,
                                 .IncludeWard = true,
                                 .IncludeBehindObstacle = true});
}

float CountAround(VornActorBase& actor, float radius, data::TargetType type) {
  Scratch<ActorRef> found;
  FindAround(found, actor, radius, type);
  return float(found.size());
}

// An actor that has the status and also the element counts once, but each swamp counts on top.
// Three such actors and two swamps give 5.
float CountPoisonAround(VornActorBase& actor, float radius) {
  Scratch<ActorRef> found;
  FindAround(found, actor, radius, data::TargetType::All);
  const auto poisoned = std::ranges::count_if(found, [](ActorRef other) {
    const MonsterRef monster = other->AsMonster();
    return other->ActorStatusEffect().HasStatus(EffectGroup::Poison) ||
           (monster && monster->MonsterElement == data::CharacterMonsterElement::Poison);
  });
  Scratch<Ref<engine::Object>> swamps;
  ObjectManager::GetAreaEffectAround(swamps, actor.Position(), radius,
                                     net::ZarnAreaEffect::PosionSwamp);
  return float(poisoned) + float(swamps.size());
}

std::optional<float> StepsOfHitPointsLost(const VornActorBase& actor, float percentEach) {
  const int64_t maximum = actor.Static().MaxHitPoint;
  if (maximum <= 0 || percentEach <= 0) return std::nullopt;
  // The 64-bit type keeps the product with 100 from overflowing. Both divisions round down here:
  // with 655 of 1000 hit points left, 34 percent are lost, and steps of 10 percent give 3.
  const int64_t lost = (maximum - actor.Dynamic().HitPoint) * 100 / maximum;
  return std::floor(std::fabs(float(lost)) / percentEach);
}

}  // namespace

bool BonusStatisticData::Tick(VornActorBase& actor) {
  if (!IsAutoUpdate || IsEnded) return false;
  const std::optional<float> value = GetConditionValue(actor, nullptr, Condition::None);
  // The exchange stores the new number and compares the former one with it. Without a new number
  // the old one stays in force and no change is reported.
  return value && std::exchange(ExConditionValue, *value) != *value;
}

float BonusStatisticData::CalculateBonusStatistic(VornActorBase& actor, float mainStat,
                                                  ActorRef target, Condition refAttribute) {
  // An automatic bonus keeps its value until its refresh time has passed.
  Tick(actor);
  const float times =
      IsAutoUpdate ? ExConditionValue : GetConditionValue(actor, target, refAttribute).value_or(0);
  // With a Value of 5, a condition number of 3 and a mainStat of 200, a percentage gives 5 * 3 *
  // 200 / 100 = 30, and points give 15.
  if (ValueType == net::EffectValueType::Percent) return Value * times * mainStat / 100;
  return ValueType == net::EffectValueType::Point ? Value * times : 0;
}

std::optional<float> BonusStatisticData::GetConditionValue(VornActorBase& actor, ActorRef target,
                                                           Condition refAttribute) {
  const double now = engine::Time::Now();
  if (now - TimeActivate < RefreshTime) return std::nullopt;
  const std::optional<float> value = Evaluate(actor, target, refAttribute);
  // Only an evaluation with a result starts the refresh time. A condition that does not hold can
  // therefore be tried again on the next call.
  if (value) TimeActivate = now;
  return value;
}

std::optional<float> BonusStatisticData::Evaluate(VornActorBase& actor, ActorRef target,
                                                  Condition refAttribute) const {
  // A condition that does not hold gives no value instead of 0, so that it leaves the refresh time
  // alone. The counting conditions do return 0, and that starts the refresh time.
  const auto oneIf = [](bool holds) { return holds ? std::optional(1.0f) : std::nullopt; };
  switch (RefAttribute) {
    case Condition::None:
      return 1;
    case Condition::Item:
    case Condition::Money:
    case Condition::Material:
    case Condition::Equipment:
      return oneIf(EffectKey == data::EffectKey::DropRate && refAttribute == RefAttribute);
    case Condition::ItemCount:
      return float(CountItems(actor));
    case Condition::MoneyCount:
      return InventoryOf(&actor) ? float(InventoryOf(&actor)->Currency) : 0;
    case Condition::PVP:
    case Condition::PVE:
      // The caller can name the kind of fight itself, or pass a target from which it is derived.
      return oneIf(refAttribute == RefAttribute ||
                   (target && ObjectManager::GetPlayerVersusType(actor.Kind(), target->Kind()) ==
                                  RefAttribute));
    case Condition::EnemiesSurrounding:
      return CountAround(actor, RefValue, data::TargetType::Enemies);
    case Condition::AlliesSurrounding:
      return CountAround(actor, RefValue, data::TargetType::Allies);
    case Condition::PoisonSurrounding:
      return CountPoisonAround(actor, RefValue);
    case Condition::SkillStack:
      // AddBonusStatistic counts the stacks, so there is nothing to measure here.
      return ExConditionValue;
    case Condition::AfterUseSkill:
      // The order of the tests matters: a random number is drawn only if the attribute matches and
      // the bonus has a chance above 0. A chance of 0 or less means that the bonus needs no luck.
      return oneIf(refAttribute == RefAttribute &&
                   (Chance <= 0 || RuleDice().NextFloat() <= Chance));
    case Condition::EveryHPLossFromMaxHP:
      return StepsOfHitPointsLost(actor, RefValue);
    default:
      // The remaining conditions ask for a status on the target. They fail without a target, and
      // so does a condition that has no status group.
      const EffectGroup group = ConvertRefAttributeToEffectGroup(RefAttribute);
      return oneIf(group != EffectGroup::None && target &&
                   target->ActorStatusEffect().HasStatus(group));
  }
}

// These conditions can be evaluated from the actor and the bonus alone, which is why Tick passes
// neither a target nor an attribute. A condition that needs one of them would not hold if it were
// listed here.
bool BonusStatisticData::IsAutomatic(Condition condition) {
  using enum data::RefAttribute;
  constexpr Condition automatic[] = {ItemCount,           MoneyCount,        EnemiesSurrounding,
                                     AlliesSurrounding,   PoisonSurrounding, SkillStack,
                                     EveryHPLossFromMaxHP};
  return std::ranges::count(automatic, condition) > 0;
}

EffectGroup BonusStatisticData::ConvertRefAttributeToEffectGroup(Condition refAttribute) {
  constexpr std::pair<Condition, EffectGroup> groups[] = {
      {Condition::Freeze, EffectGroup::Freeze},     {Condition::Curse, EffectGroup::Curse},
      {Condition::Poison, EffectGroup::Poison},     {Condition::Blind, EffectGroup::Blind},
      {Condition::Bleeding, EffectGroup::Bleeding}, {Condition::Sleep, EffectGroup::Sleep},
      {Condition::Slow, EffectGroup::Slow},         {Condition::Stun, EffectGroup::Stun},
      {Condition::Silence, EffectGroup::Silence},   {Condition::Burn, EffectGroup::Burn}};
  for (const auto& [condition, group] : groups) {
    if (condition == refAttribute) return group;
  }
  return EffectGroup::None;
}

}  // namespace battle
