/*
 * A box collider whose size counts full edge lengths, before the object's scale.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class BoxCollider : public Collider {
 public:
  void SetSize(const Vector3& size);
  Shape GetShape() const override;

  FIELDS(BASE(Collider), m_Size)

 private:
  Vector3 m_Size = Vector3::One;
};

}  // namespace engine
