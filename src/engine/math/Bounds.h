#pragma once

#include <optional>

#include "engine/math/Ray.h"

namespace engine {

// A box whose sides are parallel to the axes, given by its centre and half its size.
struct Bounds {
  Vector3 center;
  Vector3 extents;

  constexpr Bounds() = default;
  constexpr Bounds(const Vector3& center, const Vector3& size)
      : center(center), extents(size * 0.5f) {}
  static constexpr Bounds FromMinMax(const Vector3& min, const Vector3& max) {
    return {(min + max) * 0.5f, max - min};
  }

  constexpr Vector3 Min() const { return center - extents; }
  constexpr Vector3 Max() const { return center + extents; }
  constexpr Vector3 Size() const { return extents * 2.0f; }

  // Touching counts as true in both.
  bool Intersects(const Bounds& other) const;
  // The distance at which the ray enters the box; 0 if it starts inside.
  std::optional<float> Intersect(const Ray& ray) const;

  // Extends the box so that it includes the point or the other box.
  void Encapsulate(const Vector3& point);
  void Encapsulate(const Bounds& other);

  constexpr bool operator==(const Bounds&) const = default;
};

}  // namespace engine
