#pragma once

#include "battle/actors/BattleTypes.h"

// What one skill does to one target. These draw from the rules' generator, so their order matters:
// critical, dodge, then the amount.
namespace battle {

class VornSkillObject;

// Draws for every skill, though only normal attacks can be critical.
bool RollCritical(const VornActorBase& caster, bool isNormalAttack);
// By immunity to projectiles, or, for a normal attack, by RollDodge.
bool CheckDodge(VornActorBase& caster, VornActorBase& target, bool isCritical,
                const data::Skill& skillData, const VornSkillObject* skillObj);
bool RollDodge(VornActorBase& caster, VornActorBase& target, bool isCritical);

int32_t CalculateFinalDamage(VornActorBase& caster, VornActorBase& target,
                             const data::SkillLevel& skillLevelData, bool isCritical);
int32_t CalculateFinalHeal(VornActorBase& caster, VornActorBase& target,
                           const data::SkillLevel& skillLevelData);
// What the level's enhancing effects add to either.
float CalculateSkillEffectDamage(VornActorBase& caster, VornActorBase& target,
                                 const data::SkillLevel& skillLevelData);

}  // namespace battle
