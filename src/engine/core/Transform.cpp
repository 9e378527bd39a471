/*
 * Keeps a local placement and works out the world matrix on demand. The setters store a value and
 * call PlacementChanged, which marks this object and everything below it as stale; LocalToWorld
 * recalculates on the next read and clears the mark. World setters convert their value with the
 * parent and go through the local ones. If there is a Placer, LocalPosition() asks it first.
 */
#include "engine/core/Transform.h"

#include "engine/core/Glide.h"

namespace engine {
namespace {

// A scale of 0 must not be passed on, because children that are added while a window grows from
// nothing would stay without size.
Vector3 DivideScale(const Vector3& v, const Vector3& scale) {
  // 6 over a parent's 2 gives 3, but 6 over 0 stays 6.
  return {scale.x == 0 ? v.x : v.x / scale.x, scale.y == 0 ? v.y : v.y / scale.y,
          scale.z == 0 ? v.z : v.z / scale.z};
}

}  // namespace

Vector3 Transform::LocalPosition() const {
  if (m_Placer != nullptr) m_Placer->Place();
  return m_LocalPosition;
}

void Transform::SetLocalPosition(const Vector3& position) {
  // LocalPosition() lets the placer act first, so the comparison is not made with an outdated
  // value.
  if (position == LocalPosition()) return;
  if (m_Placer != nullptr) {
    m_Placer->MoveTo(position);
  } else {
    Glide::BeforeMove(*this);
  }
  m_LocalPosition = position;
  PlacementChanged();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
  if (rotation == m_LocalRotation) return;
  Glide::BeforeMove(*this);
  // Normalised, because rounding errors of many rotations would change the size of the object.
  const bool isUnit = std::fabs(Dot(rotation, rotation) - 1.0f) < 1e-5f;
  // A length of 1.001 gives a dot product of about 1.002, which is outside the tolerance.
  m_LocalRotation = isUnit ? rotation : rotation.Normalized();
  PlacementChanged();
}

void Transform::SetLocalEulerAngles(const Vector3& degrees) {
  SetLocalRotation(Quaternion::Euler(degrees));
}

void Transform::SetLocalScale(const Vector3& scale) {
  if (scale == m_LocalScale) return;
  m_LocalScale = scale;
  PlacementChanged();
}

Vector3 Transform::Position() const {
  const Matrix4& world = LocalToWorld();
  return {world.At(0, 3), world.At(1, 3), world.At(2, 3)};
}

Quaternion Transform::Rotation() const {
  const Transform* parent = ParentTransform();
  return parent == nullptr ? m_LocalRotation : parent->Rotation() * m_LocalRotation;
}

Vector3 Transform::LossyScale() const {
  const Transform* parent = ParentTransform();
  return parent == nullptr ? m_LocalScale : Scale(parent->LossyScale(), m_LocalScale);
}

void Transform::SetPosition(const Vector3& position) {
  const Transform* parent = ParentTransform();
  SetLocalPosition(parent == nullptr ? position : parent->ToLocal(position));
}

void Transform::SetRotation(const Quaternion& rotation) {
  const Transform* parent = ParentTransform();
  // World rotation is parent * local, so the parent's inverse goes on the left.
  SetLocalRotation(parent == nullptr ? rotation : parent->Rotation().Inverse() * rotation);
}

void Transform::SetEulerAngles(const Vector3& degrees) {
  SetRotation(Quaternion::Euler(degrees));
}

void Transform::SetPlacement(const Vector3& position, const Quaternion& rotation) {
  SetPosition(position);
  SetRotation(rotation);
}

void Transform::SetForward(const Vector3& direction) {
  SetRotation(Quaternion::LookRotation(direction));
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
  SetRotation(Quaternion::LookRotation(point - Position(), up));
}

void Transform::Move(const Vector3& offset) {
  SetPosition(Position() + Rotation() * offset);
}

void Transform::Turn(const Vector3& degrees) {
  SetLocalRotation(m_LocalRotation * Quaternion::Euler(degrees));
}

const Matrix4& Transform::LocalToWorld() const {
  if (!m_Stale) return m_World;
  const Matrix4 local = Matrix4::TRS(LocalPosition(), m_LocalRotation, m_LocalScale);
  const Transform* parent = ParentTransform();
  // Reading the parent leaves it clean too, up to the root. PlacementChanged relies on this: below
  // a stale object nothing may be clean.
  m_World = parent == nullptr ? local : parent->LocalToWorld() * local;
  m_Stale = false;
  return m_World;
}

void Transform::Watch(PlacementWatcher& watcher) {
  watcher.m_Next = m_Watchers;
  m_Watchers = &watcher;
}

void Transform::Unwatch(PlacementWatcher& watcher) {
  // Points at the link itself, so the first watcher is removed like the others, and one that is
  // not in the list changes nothing.
  PlacementWatcher** link = &m_Watchers;
  while (*link != nullptr && *link != &watcher) link = &(*link)->m_Next;
  if (*link != nullptr) *link = watcher.m_Next;
}

// Place() can call this without recursion, because neither the placer nor Glide is asked.
void Transform::PlaceAt(const Vector3& localPosition) {
  if (localPosition == m_LocalPosition) return;
  m_LocalPosition = localPosition;
  PlacementChanged();
}

void Transform::PlacementChanged() {
  if (m_Stale) return;  // then everything below is marked already
  // Marked before the watchers run, so one that reads the world position gets the new one.
  m_Stale = true;
  ++m_Version;
  for (PlacementWatcher* w = m_Watchers; w != nullptr; w = w->m_Next) w->OnPlacementChanged();
  ForEachChildTransform([](Transform& child) { child.PlacementChanged(); });
}

void Transform::KeepWorldPlacement(const Vector3& position, const Quaternion& rotation,
                                   const Vector3& scale) {
  // The parent must be the new one already, since position, rotation and scale are converted with
  // it.
  SetPlacement(position, rotation);
  const Transform* parent = ParentTransform();
  SetLocalScale(parent == nullptr ? scale : DivideScale(scale, parent->LossyScale()));
}

}  // namespace engine
