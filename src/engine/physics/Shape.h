#pragma once

#include <array>
#include <optional>

#include "engine/math/Bounds.h"

namespace engine {

// A shape in the world: a rotated box, extended by a radius in all directions. A sphere is a box
// without size, and a capsule one with only a height. A normal box has no radius.
struct Shape {
  Vector3 Center;
  std::array<Vector3, 3> Axes{Vector3::Right, Vector3::Up, Vector3::Forward};  // Each has length 1.
  Vector3 HalfSize;
  float Radius = 0;

  static Shape Ball(const Vector3& center, float radius);

  Bounds GetBounds() const;
  // Touching counts as overlapping.
  bool Overlaps(const Shape& other) const;
  // The distance at which the ray enters the shape; 0 if it starts inside.
  std::optional<float> Intersect(const Ray& ray) const;
};

}  // namespace engine
