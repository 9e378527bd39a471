#pragma once

#include "battle/skills/casting/SkillCast.h"

namespace battle {

// Calls the monsters of a level's summon effect, where its projectile has landed. The effect's
// reference value is the monster's row and its value the most that may be out, -1 for no limit.
// With the attribute MaxSummon a cast fills up to that number; else it adds one and the oldest may
// have to go.
void Summon(const SkillCast& cast, VornActorBase& caster, const engine::Vector3& position,
            const engine::Vector3& direction);

}  // namespace battle
