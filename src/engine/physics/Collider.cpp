/*
 * Connects a collider to its object and to the ColliderWorld. While enabled it watches the
 * object's placement, and both a move and a setter end in ShapeChanged, which only marks the
 * collider there. PlaceAxes does the part of GetShape that derived shapes share.
 */
#include "engine/physics/Collider.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/physics/ColliderWorld.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(Collider, "Engine.Collider");

void Collider::SetTrigger(bool isTrigger) {
  m_IsTrigger = isTrigger;
  ShapeChanged();
}

void Collider::SetCenter(const Vector3& center) {
  m_Center = center;
  ShapeChanged();
}

void Collider::OnEnable() {
  GetObject().Watch(*this);
  Local<ColliderWorld>().Add(*this);
}

void Collider::OnDisable() {
  GetObject().Unwatch(*this);
  Local<ColliderWorld>().Remove(*this);
}

void Collider::ShapeChanged() {
  // Setters may also be called while the collider is disabled.
  if (m_IsActive) Local<ColliderWorld>().MarkChanged(*this);
}

Vector3 Collider::PlaceAxes(Shape& shape) const {
  const Matrix4& world = GetObject().LocalToWorld();
  shape.Center = world.MultiplyPoint(m_Center);
  const Quaternion rotation = GetObject().Rotation();
  shape.Axes = {rotation * Vector3::Right, rotation * Vector3::Up, rotation * Vector3::Forward};
  // Measured on the world matrix, so it includes the scale of parents. A length has no sign: a
  // scale of -2 gives 2.
  const auto stretch = [&](const Vector3& axis) { return world.MultiplyVector(axis).Length(); };
  return {stretch(Vector3::Right), stretch(Vector3::Up), stretch(Vector3::Forward)};
}

Collider::Contact* Collider::FindContact(const Collider& other) {
  const auto found = std::find_if(m_Contacts.begin(), m_Contacts.end(),
                                  [&](const Contact& contact) { return contact.Other == &other; });
  // The pointer is valid only until m_Contacts changes.
  return found == m_Contacts.end() ? nullptr : &*found;
}

}  // namespace engine
