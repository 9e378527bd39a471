/*
 * Tests points against the areas of skills. The rectangle is flattened to x and z and split into
 * two triangles, so height does not matter there, while the cone measures distance and angle in
 * all three dimensions.
 */
#include "battle/actors/AreaShapes.h"

namespace battle {

using engine::Vector2;
using engine::Vector3;

bool IsObjectInRect(Vector3 targetPosition, Vector3 direction, Vector3 startPosition, float width,
                    float height) {
  const Vector2 start = startPosition.XZ();
  const Vector2 end = start + direction.XZ() * height;
  const Vector2 side = Vector2(-direction.z, direction.x).Normalized() * (width / 2);
  return PointInRectangle(start + side, start - side, end - side, end + side, targetPosition.XZ());
}

bool IsObjectInCone(Vector3 targetPosition, Vector3 direction, Vector3 startPosition, float range,
                    float angle, float startRange, float endRange) {
  const Vector3 way = targetPosition - startPosition;
  const float far = endRange > startRange ? endRange : range;
  const float squared = way.LengthSquared();
  if (squared < startRange * startRange || squared > far * far) return false;
  // Half the opening lies on each side of the direction: with 90 degrees, a target 44 degrees away
  // is inside and one at 45 is not.
  return Angle(direction, way.Normalized()) < angle / 2;
}

bool PointInTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p) {
  // Each edge is tested separately, so that two triangles with a common edge leave no gap between
  // them.
  const auto side = [p](Vector2 from, Vector2 to) {
    return double(to.x - from.x) * (p.y - from.y) - double(to.y - from.y) * (p.x - from.x);
  };
  // The last edge is calculated from a to c and negated. The diagonal of PointInRectangle is thus
  // calculated identically for both triangles, and rounding cannot put a point outside both.
  const double ab = side(a, b), bc = side(b, c), ca = -side(a, c);
  if (ab == 0 && bc == 0 && ca == 0) return false;  // The triangle has no area.
  // Accepts corners in either turning direction.
  return (ab >= 0 && bc >= 0 && ca >= 0) || (ab <= 0 && bc <= 0 && ca <= 0);
}

bool PointInRectangle(Vector2 x, Vector2 y, Vector2 z, Vector2 w, Vector2 p) {
  return PointInTriangle(x, y, z, p) || PointInTriangle(x, z, w, p);
}

}  // namespace battle
