#pragma once

#include "engine/math/Vector3.h"

namespace engine {

// A ray with its origin and a direction of length 1.
struct Ray {
  Vector3 origin;
  Vector3 direction;

  Ray() = default;
  Ray(const Vector3& origin, const Vector3& direction)
      : origin(origin), direction(direction.Normalized()) {}

  constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
