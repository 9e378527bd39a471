#pragma once

#include <array>
#include <optional>

#include "engine/math/Bounds.h"

namespace engine {

// A body in the world: a turned box and everything within a radius of it. A ball is the box of a
// single point, a capsule that of a line along the second axis; a box proper has no radius.
struct Shape {
  Vector3 Center;
  std::array<Vector3, 3> Axes{Vector3::Right, Vector3::Up, Vector3::Forward};  // Each has length 1.
  Vector3 HalfSize;
  float Radius = 0;

  static Shape Ball(const Vector3& center, float radius);

  Bounds GetBounds() const;
  // Touching counts.
  bool Overlaps(const Shape& other) const;
  // The distance at which the ray enters; 0 from inside.
  std::optional<float> Intersect(const Ray& ray) const;
};

}  // namespace engine
