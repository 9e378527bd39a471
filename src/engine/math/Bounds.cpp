/*
 * Tests boxes against boxes and rays, and grows them. The tests work on centre distances and half
 * sizes, one axis at a time, while growing goes through the corners and rebuilds the box.
 */
#include "engine/math/Bounds.h"

namespace engine {

bool Bounds::Intersects(const Bounds& other) const {
  const Vector3 way = center - other.center;
  const Vector3 reach = extents + other.extents;
  return std::fabs(way.x) <= reach.x && std::fabs(way.y) <= reach.y && std::fabs(way.z) <= reach.z;
}

std::optional<float> Bounds::Intersect(const Ray& ray) const {
  // Starting at 0 makes a ray that begins inside return 0, and rejects a box behind it, whose
  // leave is negative.
  float enter = 0.0f;
  float leave = std::numeric_limits<float>::infinity();
  for (const auto axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
    const float way = center.*axis - ray.origin.*axis;
    const float speed = ray.direction.*axis;
    const float reach = extents.*axis;
    // A ray parallel to these two sides never crosses them, so it misses unless it already runs
    // between them.
    if (speed == 0.0f) {
      if (std::fabs(way) > reach) return std::nullopt;
      continue;
    }
    const float a = (way - reach) / speed;
    const float b = (way + reach) / speed;
    // With way 5, reach 1 and speed 2, a is 2 and b is 3. A negative speed swaps the two, hence
    // min and max.
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  if (enter > leave) return std::nullopt;
  return enter;
}

void Bounds::Encapsulate(const Vector3& point) {
  Encapsulate(Bounds{point, Vector3::Zero});
}

void Bounds::Encapsulate(const Bounds& other) {
  const Vector3 a = Min(), b = other.Min();
  const Vector3 c = Max(), d = other.Max();
  *this = FromMinMax({std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)},
                     {std::max(c.x, d.x), std::max(c.y, d.y), std::max(c.z, d.z)});
}

}  // namespace engine
