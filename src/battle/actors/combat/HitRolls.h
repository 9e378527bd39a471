#pragma once

#include "battle/actors/BattleTypes.h"

// The random outcome of one skill on one target. These functions draw from the rules' generator, so
// call them in this order: critical, dodge, amount.
namespace battle {

class VornSkillObject;

// Always draws a random number, although only normal attacks can be critical.
bool RollCritical(const VornActorBase& caster, bool isNormalAttack);
// True if the target is immune to projectiles or, for a normal attack, if RollDodge succeeds.
bool CheckDodge(VornActorBase& caster, VornActorBase& target, bool isCritical,
                const data::Skill& skillData, const VornSkillObject* skillObj);
bool RollDodge(VornActorBase& caster, VornActorBase& target, bool isCritical);

int32_t CalculateFinalDamage(VornActorBase& caster, VornActorBase& target,
                             const data::SkillLevel& skillLevelData, bool isCritical);
int32_t CalculateFinalHeal(VornActorBase& caster, VornActorBase& target,
                           const data::SkillLevel& skillLevelData);
// The damage and the healing that the level's enhancing effects add.
float CalculateSkillEffectDamage(VornActorBase& caster, VornActorBase& target,
                                 const data::SkillLevel& skillLevelData);

}  // namespace battle
