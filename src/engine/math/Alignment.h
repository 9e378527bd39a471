#pragma once

#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"

namespace engine {

// The position of something in the available space.
ENUM(Alignment, uint8_t, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom,
     BottomRight);

// The alignment as a point, from 0,0 for the lower left to 1,1 for the upper right.
constexpr Vector2 PointOf(Alignment alignment) {
  return {float(int(alignment) % 3) / 2, 1 - float(int(alignment) / 3) / 2};
}

}  // namespace engine
