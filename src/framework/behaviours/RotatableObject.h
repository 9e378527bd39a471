#pragma once

#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace framework {

// Rotates another object when the player drags on this object's collider.
class RotatableObject : public engine::Component {
 public:
  engine::Ref<engine::Object> RotateObject;
  FIELDS(RotateObject)

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent&) override { m_IsRotating = false; }
  void OnDisable() override { m_IsRotating = false; }
  void OnUpdate() override;

 private:
  static constexpr float m_Sensitivity = 0.4f;
  engine::Vector2 m_MouseReference;
  bool m_IsRotating = false;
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
