#pragma once

#include "engine/core/Entity.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"

namespace engine {

// Calculates the local position of an object, for example from the anchors of an interface element
// and the size of its parent. It must call the object's PlacementChanged whenever the result may
// have changed.
class Placer {
 public:
  virtual ~Placer() = default;
  // Called when the local position is needed. Set it with PlaceAt.
  virtual void Place() = 0;
  // Called when somebody sets the local position.
  virtual void MoveTo(const Vector3& localPosition) = 0;
};

// Is informed when an object has moved. After that, it is informed again only when the world
// position was read in between.
class PlacementWatcher {
 public:
  virtual void OnPlacementChanged() = 0;

 protected:
  ~PlacementWatcher() = default;

 private:
  friend class Transform;
  PlacementWatcher* m_Next = nullptr;
};

// Position, rotation and scale relative to the parent, and the resulting values in the world.
class Transform : public Entity {
 public:
  Vector3 LocalPosition() const;
  Quaternion LocalRotation() const { return m_LocalRotation; }
  Vector3 LocalEulerAngles() const { return m_LocalRotation.EulerAngles(); }
  Vector3 LocalScale() const { return m_LocalScale; }
  void SetLocalPosition(const Vector3& position);
  void SetLocalRotation(const Quaternion& rotation);
  void SetLocalEulerAngles(const Vector3& degrees);
  void SetLocalScale(const Vector3& scale);

  Vector3 Position() const;
  Quaternion Rotation() const;
  Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
  Vector3 LossyScale() const;
  void SetPosition(const Vector3& position);
  void SetRotation(const Quaternion& rotation);
  void SetEulerAngles(const Vector3& degrees);
  void SetPlacement(const Vector3& position, const Quaternion& rotation);

  Vector3 Forward() const { return Rotation() * Vector3::Forward; }
  Vector3 Right() const { return Rotation() * Vector3::Right; }
  Vector3 Up() const { return Rotation() * Vector3::Up; }
  void SetForward(const Vector3& direction);
  void LookAt(const Vector3& point, const Vector3& up = Vector3::Up);
  // The offset is in the object's own axes.
  void Move(const Vector3& offset);
  void Turn(const Vector3& degrees);

  const Matrix4& LocalToWorld() const;
  Matrix4 WorldToLocal() const { return LocalToWorld().Inverse(); }
  Vector3 ToWorld(const Vector3& localPoint) const {
    return LocalToWorld().MultiplyPoint(localPoint);
  }
  Vector3 ToLocal(const Vector3& worldPoint) const {
    return WorldToLocal().MultiplyPoint(worldPoint);
  }

  // Changes when the world position has changed since it was last read.
  uint32_t PlacementVersion() const { return m_Version; }
  void Watch(PlacementWatcher& watcher);
  void Unwatch(PlacementWatcher& watcher);

  void SetPlacer(Placer* placer) { m_Placer = placer; }
  Placer* GetPlacer() const { return m_Placer; }
  void PlaceAt(const Vector3& localPosition);
  void PlacementChanged();

 protected:
  virtual const Transform* ParentTransform() const = 0;
  virtual void ForEachChildTransform(void (*visit)(Transform&)) = 0;
  // Keeps the position in the world after a change of parent.
  void KeepWorldPlacement(const Vector3& position, const Quaternion& rotation,
                          const Vector3& scale);

 private:
  Vector3 m_LocalPosition;
  Quaternion m_LocalRotation;
  Vector3 m_LocalScale{1, 1, 1};
  Placer* m_Placer = nullptr;
  PlacementWatcher* m_Watchers = nullptr;
  mutable Matrix4 m_World;
  mutable bool m_Stale = true;
  uint32_t m_Version = 0;
};

}  // namespace engine
