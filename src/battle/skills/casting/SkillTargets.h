#pragma once

#include "battle/actors/ObjectManager.h"
#include "battle/skills/casting/SkillCast.h"

namespace battle {

// The targets that a skill can hit, including those who are knocked down, hidden or behind a wall.
TargetFilter HitFilter(const data::Skill& skill);

// Appends the targets that a skill without projectiles hits now. If its single target has died, it
// hits the nearest other one. With a recheck radius, a single target is hit only if it is still
// that close to the caster.
void SelectTargets(ActorList& targets, const SkillCast& cast, VornActorBase& caster,
                   float recheckSingleRadius);

}  // namespace battle
