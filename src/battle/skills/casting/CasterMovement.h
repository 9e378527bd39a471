#pragma once

#include "battle/skills/casting/SkillCast.h"

namespace battle {

// A character stops walking, and a monster restarts its behaviour.
void StopWalking(VornActorBase& actor);

// Starts and announces the dash or warp of a skill, on the side that applies the rules. False if
// the skill has no movement, or lacks the target for it.
bool MoveCaster(const SkillCast& cast, VornActorBase& caster, const engine::Vector3& endPosition);

}  // namespace battle
