/*
 * Builds a capsule from radius, height and the object's scale.
 */
#include "engine/physics/CapsuleCollider.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(CapsuleCollider, "Engine.CapsuleCollider");

void CapsuleCollider::SetRadius(float radius) {
  m_Radius = radius;
  ShapeChanged();
}

void CapsuleCollider::SetHeight(float height) {
  m_Height = height;
  ShapeChanged();
}

Shape CapsuleCollider::GetShape() const {
  Shape shape;
  const Vector3 scale = PlaceAxes(shape);
  shape.Radius = m_Radius * std::max(scale.x, scale.z);
  // Half the straight part: height 2 and radius 0.5 give 0.5. A height below twice the radius
  // leaves a sphere.
  shape.HalfSize.y = std::max(m_Height * scale.y * 0.5f - shape.Radius, 0.0f);
  return shape;
}

}  // namespace engine
