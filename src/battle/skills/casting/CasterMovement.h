#pragma once

#include "battle/skills/casting/SkillCast.h"

namespace battle {

// A character stops its walk, a monster begins its behaviour anew.
void StopWalking(VornActorBase& actor);

// Starts and announces the dash or warp of a skill, where the rules apply. False when the asset or
// a missing target allows no movement.
bool MoveCaster(const SkillCast& cast, VornActorBase& caster, const engine::Vector3& endPosition);

}  // namespace battle
