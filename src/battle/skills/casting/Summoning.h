#pragma once

#include "battle/skills/casting/SkillCast.h"

namespace battle {

// Summons the monsters of the level's summon effect at the place where its projectile has landed.
// The effect's reference value is the id of the monster's row. Its value is the maximum number of
// living summons; -1 means no limit. With the attribute MaxSummon, a cast fills up to that number.
// Otherwise it adds one, and the oldest disappears if there are too many.
void Summon(const SkillCast& cast, VornActorBase& caster, const engine::Vector3& position,
            const engine::Vector3& direction);

}  // namespace battle
