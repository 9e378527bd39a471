#pragma once

#include <optional>

#include "battle/actors/BattleTypes.h"

namespace battle {

// A bonus that a status gives to one statistic under a condition. An automatic bonus is part of the
// actor's statistics and follows its condition. Any other is evaluated at the moment of a hit.
struct BonusStatisticData {
  int32_t EffectTinkerId = 0;
  int32_t SkillEffectId = 0;
  data::RefAttribute RefAttribute = {};  // the condition
  data::EffectKey EffectKey = {};        // the statistic
  net::EffectValueType ValueType = {};
  float Value = 0;
  // Radius, maximum number of stacks, or step in percent, depending on the condition.
  float RefValue = 0;
  float RefreshTime = 0;  // seconds between two evaluations
  float Chance = 0;
  double TimeActivate = 0;  // game time of the last evaluation
  // Last value of an automatic bonus's condition, or its number of stacks.
  float ExConditionValue = 0;
  bool IsAutoUpdate = false;
  bool IsEnded = false;

  // Evaluates an automatic bonus if it is due. Returns whether the condition has changed.
  bool Tick(VornActorBase& actor);
  // This starts the refresh time and may draw a random number, so never call it for display.
  float CalculateBonusStatistic(VornActorBase& actor, float mainStat, ActorRef target,
                                data::RefAttribute refAttribute);

  static bool IsAutomatic(data::RefAttribute condition);
  static data::EffectGroup ConvertRefAttributeToEffectGroup(data::RefAttribute refAttribute);

 private:
  // None if the refresh time has not passed, or if the condition does not hold.
  std::optional<float> GetConditionValue(VornActorBase& actor, ActorRef target,
                                         data::RefAttribute refAttribute);
  std::optional<float> Evaluate(VornActorBase& actor, ActorRef target,
                                data::RefAttribute refAttribute) const;
};

}  // namespace battle
