/*
 * Gives the collider world a box that follows the object's rotation and scale.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(BoxCollider, "Engine.BoxCollider");

void BoxCollider::SetSize(const Vector3& size) {
  m_Size = size;
  ShapeChanged();
}

Shape BoxCollider::GetShape() const {
  Shape shape;
  // Size 2 at scale 3 gives a half size of 3.
  shape.HalfSize = Scale(PlaceAxes(shape), m_Size) * 0.5f;
  return shape;
}

}  // namespace engine
