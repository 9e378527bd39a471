#pragma once

#include "engine/math/Vector3.h"

namespace net {
struct Position;
}

namespace battle {

struct InstanceData;

// A random point at most about the radius from the centre, seen from above.
engine::Vector3 RandomCircle(const engine::Vector3& center, float radius);

// Where an instance comes to lie: on its spawn point or, if it is random, on walkable ground near
// it.
engine::Vector3 ChoosePlace(const InstanceData& instance, const net::Position& center,
                            float distance);

// Gives the instance of a monster its actor, standing at the place. False where there is no ground
// near or no asset for it.
bool BuildMonster(InstanceData& instance, const engine::Vector3& place, float rotation,
                  bool alwaysActive);

}  // namespace battle
