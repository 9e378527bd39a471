#pragma once

#include "engine/reflect/Enum.h"

namespace framework {

// The kinds of pooled objects. Network messages use the same numbers.
ENUM(ObjectType, int32_t, Character, Monster, MonsterSpawnpoint, Reward, Shop, Item, Equipment,
     Currency, Particle, Projectile, Sound, MapObject, UI, AlertDrop, EmptyObject, Card, Trap,
     Material);

}  // namespace framework
