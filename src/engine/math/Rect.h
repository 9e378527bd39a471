#pragma once

#include "engine/math/Vector2.h"

namespace engine {

// A rectangle whose sides are parallel to the axes. x and y are its lower left corner.
struct Rect {
  float x = 0.0f;
  float y = 0.0f;
  float width = 0.0f;
  float height = 0.0f;

  constexpr Rect() = default;
  constexpr Rect(float x, float y, float width, float height)
      : x(x), y(y), width(width), height(height) {}
  constexpr Rect(Vector2 min, Vector2 size) : x(min.x), y(min.y), width(size.x), height(size.y) {}

  constexpr Vector2 Min() const { return {x, y}; }
  constexpr Vector2 Max() const { return {x + width, y + height}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr Vector2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }

  // Points on the lower and left edges are inside, those on the upper and right edges are not.
  constexpr bool Contains(Vector2 point) const {
    return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
  }
  constexpr bool Overlaps(const Rect& other) const {
    return other.x < x + width && x < other.x + other.width && other.y < y + height &&
           y < other.y + other.height;
  }

  constexpr bool operator==(const Rect&) const = default;
};

// The common area. Its size is zero if the two do not overlap.
constexpr Rect Intersect(const Rect& a, const Rect& b) {
  const Vector2 min{std::max(a.x, b.x), std::max(a.y, b.y)};
  const Vector2 max{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
  return {min, {std::max(max.x - min.x, 0.0f), std::max(max.y - min.y, 0.0f)}};
}

}  // namespace engine
