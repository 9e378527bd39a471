/*
 * A collider in the form of a ball, whose radius is scaled with its object.
 */
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

class SphereCollider : public Collider {
 public:
  void SetRadius(float radius);
  Shape GetShape() const override;

  FIELDS(BASE(Collider), m_Radius)

 private:
  float m_Radius = 0.5f;
};

}  // namespace engine
