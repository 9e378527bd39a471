#pragma once

#include "engine/core/Object.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"

namespace framework {

// Rotates another object when the player drags on this object's collider.
class RotatableObject : public engine::Component {
 public:
  engine::Ref<engine::Object> RotateObject;
  FIELDS(RotateObject)

  void OnDrag(engine::PointerEvent& event) override;
};

// Rotates its object endlessly about a local axis, by a given angle in a given time.
class Rotate : public engine::Component {
 public:
  float m_Angle = 360;
  float m_Time = 5;
  engine::Vector3 m_Direction{0, 0, 20};
  FIELDS(m_Angle, m_Time, m_Direction)

  void OnUpdate() override;
};

}  // namespace framework
