#pragma once

#include <cstdint>

#include "engine/reflect/Enum.h"

namespace engine {

// Kinds of ground. NotWalkable ground has no navigation mesh. One can see across a LowObstacle.
ENUM(NavArea, uint8_t, Walkable, NotWalkable, LowObstacle);

// The bit of an area in the area masks of navigation.
constexpr uint32_t NavAreaMask(int area) {
  return 1u << (area & 31);
}
constexpr uint32_t NavAreaMask(NavArea area) {
  return NavAreaMask(int(area));
}
inline constexpr uint32_t AllNavAreas = ~0u;

}  // namespace engine
