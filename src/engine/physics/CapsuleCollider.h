#pragma once

#include "engine/physics/Collider.h"

namespace engine {

// A capsule along the object's y axis. The height includes both round ends.
class CapsuleCollider : public Collider {
 public:
  float Radius() const { return m_Radius; }
  void SetRadius(float radius);
  float Height() const { return m_Height; }
  void SetHeight(float height);
  Shape GetShape() const override;

  FIELDS(BASE(Collider), m_Radius, m_Height)

 private:
  float m_Radius = 0.5f;
  float m_Height = 2.0f;
};

}  // namespace engine
