#pragma once

#include <cstdint>

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

namespace engine {

// A vertex of something flat that changes in every frame: a particle, a line, a sprite.
struct FlatVertex {
  Vector3 Position;  // in the world
  Vector2 Uv;
  uint32_t Color = 0xffffffff;  // bytes r, g, b, a
};

}  // namespace engine
