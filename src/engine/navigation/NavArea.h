#pragma once

#include <cstdint>
#include <string_view>

#include "engine/reflect/Enum.h"

namespace engine {

// Kinds of ground. Where it is not walkable there is no navigation mesh at all; what is low can be
// seen across.
ENUM(NavArea, uint8_t, Walkable, NotWalkable, LowObstacle);

// The bit of an area, by its number, in the masks that navigation takes.
constexpr uint32_t NavAreaMask(int area) {
  return 1u << (area & 31);
}
constexpr uint32_t NavAreaMask(NavArea area) {
  return NavAreaMask(int(area));
}
inline constexpr uint32_t AllNavAreas = ~0u;

// The number of an area; -1 where none has that name.
inline int NavAreaIndex(std::string_view name) {
  const auto area = ParseEnum<NavArea>(name, false);
  return area ? int(*area) : -1;
}

}  // namespace engine
