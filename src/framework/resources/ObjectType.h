#pragma once

#include "engine/reflect/Enum.h"

namespace framework {

// The kinds of pooled objects. The values also travel in messages.
ENUM(ObjectType, int32_t, Character, Monster, MonsterSpawnpoint, Reward, Shop, Item, Equipment,
     Currency, Particle, Projectile, Sound, MapObject, UI, AlertDrop, EmptyObject, Card, Trap,
     Material);

}  // namespace framework
