/*
 * Turns the radius and the scale of the object into a ball.
 */
#include "engine/physics/SphereCollider.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(SphereCollider, "Engine.SphereCollider");

void SphereCollider::SetRadius(float radius) {
  m_Radius = radius;
  ShapeChanged();
}

Shape SphereCollider::GetShape() const {
  Shape shape;
  const Vector3 scale = PlaceAxes(shape);
  // A ball cannot be stretched, so the largest scale counts: 0.5 with scales 1, 3 and 2 gives 1.5.
  shape.Radius = m_Radius * std::max({scale.x, scale.y, scale.z});
  return shape;
}

}  // namespace engine
