#pragma once

#include "battle/skills/data/SkillRows.h"

namespace battle {

class VornActorBase;

// Adds an enhancer's numbers and effects to a skill and its level, in place: pass copies. Unless
// forced, only a passive skill that names the other one enhances it.
void Enhancing(const SkillRows& enhanced, const SkillRows& enhancer, bool isForce);

// A copy of the level as this caster uses it now, with its enhancement and charge effects worked
// in. Draws one random number for each effect that it reaches. With addOnSkillDoneCallback the
// server takes the money that an effect costs when the cast is done.
engine::Shared<data::SkillLevel> EnhanceEffectEnhance(const data::SkillLevel& level,
                                                      VornActorBase& caster,
                                                      bool addOnSkillDoneCallback = false);

// What an effect's value amounts to by its reference attribute; a percentage is taken of mainStat.
// Caster and target may be null.
float EffectValueCalculate(float mainStat, float effectValue, const data::SkillEffect& skillEffect,
                           VornActorBase* caster, VornActorBase* target,
                           bool addOnSkillDoneCallback = false);

}  // namespace battle
