#pragma once

#include "battle/skills/data/SkillRows.h"

namespace battle {

class VornActorBase;

// Adds the enhancer's numbers and effects to a skill and its level. It changes both rows, so pass
// copies. Without isForce, only a passive skill that names the other skill enhances it.
void Enhancing(const SkillRows& enhanced, const SkillRows& enhancer, bool isForce);

// A copy of the level as this caster would use it now, including enhancement and charge effects.
// Draws one random number for each effect that it evaluates. With addOnSkillDoneCallback, the
// server takes the money that an effect costs when the cast is done.
engine::Shared<data::SkillLevel> EnhanceEffectEnhance(const data::SkillLevel& level,
                                                      VornActorBase& caster,
                                                      bool addOnSkillDoneCallback = false);

// The amount of an effect according to its reference attribute. Percentages are taken of mainStat.
// Caster and target may be null.
float EffectValueCalculate(float mainStat, float effectValue, const data::SkillEffect& skillEffect,
                           VornActorBase* caster, VornActorBase* target);

}  // namespace battle
