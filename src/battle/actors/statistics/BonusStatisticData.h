#pragma once

#include <optional>

#include "battle/actors/BattleTypes.h"

namespace battle {

// A status's bonus to one statistic that depends on a condition. An automatic one follows its
// condition and is part of the actor's statistics; any other is asked for at the moment of a hit.
struct BonusStatisticData {
  int32_t EffectTinkerId = 0;
  int32_t SkillEffectId = 0;
  data::RefAttribute RefAttribute = {};  // the condition
  data::EffectKey EffectKey = {};        // the statistic
  net::EffectValueType ValueType = {};
  float Value = 0;
  float RefValue = 0;     // the condition's radius, most stacks or step in percent
  float RefreshTime = 0;  // seconds between two evaluations
  float Chance = 0;
  double TimeActivate = 0;     // The game time of the last evaluation.
  float ExConditionValue = 0;  // what an automatic bonus last found, or its stacks
  bool IsAutoUpdate = false;
  bool IsEnded = false;

  // Evaluates an automatic bonus when that is due. Returns whether its condition has changed.
  bool Tick(VornActorBase& actor);
  // Evaluating starts the refresh time and may draw a random number: never do it for display.
  float CalculateBonusStatistic(VornActorBase& actor, float mainStat, ActorRef target,
                                data::RefAttribute refAttribute);

  static bool IsAutomatic(data::RefAttribute condition);
  static data::EffectGroup ConvertRefAttributeToEffectGroup(data::RefAttribute refAttribute);

 private:
  // None until the refresh time has passed, or where the condition does not apply.
  std::optional<float> GetConditionValue(VornActorBase& actor, ActorRef target,
                                         data::RefAttribute refAttribute);
  std::optional<float> Evaluate(VornActorBase& actor, ActorRef target,
                                data::RefAttribute refAttribute) const;
};

}  // namespace battle
