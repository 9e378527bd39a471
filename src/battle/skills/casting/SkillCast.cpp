/*
 * Works out a cast's target point and the length of its timed steps.
 */
#include "battle/skills/casting/SkillCast.h"

#include "battle/actors/VornActorBase.h"

namespace battle {

Vector3 SkillCast::EndPosition(const VornActorBase& caster) const {
  return caster.Position() + Direction * Level->AreaDistance;
}

float PacedTime(float seconds, const data::Skill& skill, const VornActorBase& caster) {
  const float attackSpeed = caster.Static().AttackSpeed;
  // At attack speed 2 a normal attack's 1 second becomes 0.5; the check also prevents a division
  // by zero.
  return skill.IsNormalAttack && attackSpeed > 0 ? seconds / attackSpeed : seconds;
}

}  // namespace battle
