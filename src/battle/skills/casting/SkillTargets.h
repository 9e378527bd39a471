#pragma once

#include "battle/actors/ObjectManager.h"
#include "battle/skills/casting/SkillCast.h"

namespace battle {

// Whom a skill can hit: also those who are knocked down, hidden or behind a wall.
TargetFilter HitFilter(const data::Skill& skill);

// Appends whom a skill without projectiles hits now. With a recheck radius, its single target
// counts only that close to the caster.
void SelectTargets(ActorList& targets, const SkillCast& cast, VornActorBase& caster,
                   float recheckSingleRadius);

}  // namespace battle
