#pragma once

#include "engine/math/Vector3.h"

namespace net {
struct Position;
}

namespace battle {

struct InstanceData;

// A random point about within the radius of the centre, seen from above.
engine::Vector3 RandomCircle(const engine::Vector3& center, float radius);

// The position for an instance: its spawn point or, if it is random, walkable ground nearby.
engine::Vector3 ChoosePlace(const InstanceData& instance, const net::Position& center,
                            float distance);

// Creates the actor of a monster at this place. False if there is no ground nearby, or if the
// monster has no asset.
bool BuildMonster(InstanceData& instance, const engine::Vector3& place, float rotation,
                  bool alwaysActive);

}  // namespace battle
