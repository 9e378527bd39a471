/*
 * Tests shapes for overlap and finds where rays enter them. A shape with a radius is treated as a
 * line along its second axis with that radius around it, and a shape without one as a box.
 * Overlaps chooses one of three tests from the two radii. The ray functions need a direction of
 * length 1, since their results are distances.
 */
#include "engine/physics/Shape.h"

namespace engine {
namespace {

struct Segment {
  Vector3 From;
  Vector3 Way;

  Vector3 At(float t) const { return From + Way * t; }
};

// The line in the middle of a sphere or capsule.
Segment Core(const Shape& round) {
  // For a sphere, the half height is 0 and the line shrinks to a point, which the functions below
  // must accept.
  const Vector3 half = round.Axes[1] * round.HalfSize.y;
  return {round.Center - half, half * 2.0f};
}

// Converts a vector to the axes of the box.
Vector3 TurnInto(const Shape& box, const Vector3& v) {
  return {Dot(v, box.Axes[0]), Dot(v, box.Axes[1]), Dot(v, box.Axes[2])};
}

// The extent of the box in a direction.
float Reach(const Shape& box, const Vector3& direction) {
  const Vector3 turned = TurnInto(box, direction);
  // For a square turned by 45 degrees with half sizes 1, this gives 0.707 + 0.707 = 1.414 along x.
  // The radius is not included.
  return std::fabs(turned.x) * box.HalfSize.x + std::fabs(turned.y) * box.HalfSize.y +
         std::fabs(turned.z) * box.HalfSize.z;
}

// Two boxes are apart exactly if there is a gap along a face axis of either box or along the cross
// product of two edges.
bool BoxesOverlap(const Shape& a, const Shape& b) {
  const Vector3 way = b.Center - a.Center;
  const auto isGap = [&](const Vector3& direction) {
    // The direction needs no length of 1, because it scales both sides equally.
    return std::fabs(Dot(way, direction)) > Reach(a, direction) + Reach(b, direction);
  };
  for (const Vector3& axis : a.Axes) {
    if (isGap(axis)) return false;
  }
  for (const Vector3& axis : b.Axes) {
    if (isGap(axis)) return false;
  }
  for (const Vector3& edge : a.Axes) {
    for (const Vector3& other : b.Axes) {
      const Vector3 direction = Cross(edge, other);
      // Parallel edges give a product near zero, whose direction is only rounding noise. The face
      // axes cover that case.
      if (direction.LengthSquared() > 1e-6f && isGap(direction)) return false;
    }
  }
  return true;
}

float DistanceSquared(const Segment& a, const Segment& b) {
  const Vector3 between = a.From - b.From;
  const float aa = a.Way.LengthSquared(), bb = b.Way.LengthSquared(), ab = Dot(a.Way, b.Way);
  const float ac = Dot(a.Way, between), bc = Dot(b.Way, between);
  const float across = aa * bb - ab * ab;
  // Finds the nearest point of line a to line b, then the nearest one on b, and then the one on a
  // again.
  const float onA = across > 1e-6f * aa * bb ? Clamp01((ab * bc - bb * ac) / across) : 0.0f;
  // Parallel lines start at 0 and are corrected here. For a from 0 to 2 and b from 3 to 5 on one
  // axis, onB is 0, nearest becomes 1 and the distance 1.
  const float onB = bb > 0 ? Clamp01((ab * onA + bc) / bb) : 0.0f;
  const float nearest = aa > 0 ? Clamp01((ab * onB - ac) / aa) : 0.0f;
  return (a.At(nearest) - b.At(onB)).LengthSquared();
}

bool RoundOverlapsBox(const Shape& round, const Shape& box) {
  const Segment core = Core(round);
  // In the axes of the box, the nearest point of the box is found by clamping each coordinate.
  const Segment line{TurnInto(box, core.From - box.Center), TurnInto(box, core.Way)};
  const auto outside = [&](float t) {
    const Vector3 p = line.At(t), half = box.HalfSize;
    return p - Vector3{Clamp(p.x, -half.x, half.x), Clamp(p.y, -half.y, half.y),
                       Clamp(p.z, -half.z, half.z)};
  };
  // Along the line, the distance first decreases and then increases. This searches for the minimum.
  float low = 0, high = 1;
  // The sign of this product tells whether the distance grows along the line. If it already grows
  // at the start, or still shrinks at the end, that end is the minimum. A sphere has no line, so
  // the product is 0 and only its centre is tested.
  if (Dot(outside(low), line.Way) >= 0) high = low;
  if (Dot(outside(high), line.Way) <= 0) low = high;
  for (int i = 0; i < 16 && low < high; ++i) {
    const float middle = (low + high) * 0.5f;
    (Dot(outside(middle), line.Way) < 0 ? low : high) = middle;
  }
  return outside(high).LengthSquared() <= round.Radius * round.Radius;
}

std::optional<float> EnterBall(const Ray& ray, const Vector3& center, float radius) {
  const Vector3 way = ray.origin - center;
  const float along = Dot(way, ray.direction);
  const float outside = way.LengthSquared() - radius * radius;
  if (outside <= 0) return 0.0f;
  // From 5 in front of the centre with radius 2, outside is 21 and depth 25 - 21 = 4, so the ray
  // enters at 5 - 2 = 3.
  const float depth = along * along - outside;
  if (along > 0 || depth < 0) return std::nullopt;
  return -along - std::sqrt(depth);
}

std::optional<float> EnterRound(const Ray& ray, const Shape& round) {
  const Vector3 axis = round.Axes[1];
  const float half = round.HalfSize.y;
  const Vector3 way = ray.origin - round.Center;
  const float height = Dot(way, axis), rise = Dot(ray.direction, axis);
  const Vector3 side = way - axis * height, drift = ray.direction - axis * rise;
  // The point where the ray enters the infinite cylinder. Beyond the ends of the capsule's line, it
  // can only hit the sphere at that end.
  float enter = 0;
  const float speed = drift.LengthSquared();
  const float outside = side.LengthSquared() - round.Radius * round.Radius;
  if (outside > 0) {
    const float along = Dot(side, drift), depth = along * along - speed * outside;
    // This also rejects a ray parallel to the axis, where along is 0, so speed is not 0 in the
    // division below.
    if (along >= 0 || depth < 0) return std::nullopt;
    enter = (-along - std::sqrt(depth)) / speed;
  }
  const float entered = height + rise * enter;
  if (std::fabs(entered) <= half) return enter;
  return EnterBall(ray, round.Center + axis * (entered > 0 ? half : -half), round.Radius);
}

}  // namespace

Shape Shape::Ball(const Vector3& center, float radius) {
  Shape ball;
  ball.Center = center;
  ball.Radius = radius;
  return ball;
}

Bounds Shape::GetBounds() const {
  const Vector3 reach{Reach(*this, Vector3::Right), Reach(*this, Vector3::Up),
                      Reach(*this, Vector3::Forward)};
  // The bounds take the full size, hence the factor 2: a ball of radius 0.5 gets a size of 1.
  return {Center, (reach + Vector3::One * Radius) * 2.0f};
}

bool Shape::Overlaps(const Shape& other) const {
  if (Radius == 0 && other.Radius == 0) return BoxesOverlap(*this, other);
  if (Radius == 0) return RoundOverlapsBox(other, *this);
  if (other.Radius == 0) return RoundOverlapsBox(*this, other);
  const float reach = Radius + other.Radius;
  return DistanceSquared(Core(*this), Core(other)) <= reach * reach;
}

std::optional<float> Shape::Intersect(const Ray& ray) const {
  if (Radius > 0) return EnterRound(ray, *this);
  Ray turned;
  turned.origin = TurnInto(*this, ray.origin - Center);
  // Turning keeps lengths, so the distance found for the turned ray also holds in the world.
  turned.direction = TurnInto(*this, ray.direction);
  return Bounds(Vector3::Zero, HalfSize * 2.0f).Intersect(turned);
}

}  // namespace engine
