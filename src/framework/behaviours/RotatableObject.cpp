#include "framework/behaviours/RotatableObject.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(RotatableObject, "Zarn.Vorn.Ui.RotatableObject");
REGISTER_CLASS(Rotate, "Zarn.Vorn.Ui.Rotate");

void RotatableObject::OnPointerDown(engine::PointerEvent&) {
  m_IsRotating = true;
  m_MouseReference = engine::Input::Current().PointerPosition();
}

void RotatableObject::OnUpdate() {
  if (!m_IsRotating) return;
  const engine::Vector2 pointer = engine::Input::Current().PointerPosition();
  const engine::Vector2 offset = pointer - m_MouseReference;
  if (RotateObject) RotateObject->Turn({0, -(offset.x + offset.y) * m_Sensitivity, 0});
  m_MouseReference = pointer;
}

void Rotate::OnUpdate() {
  const float degrees = m_Angle * engine::Time::Delta() / m_Time;
  GetObject().SetLocalRotation(GetObject().LocalRotation() *
                               engine::Quaternion::AngleAxis(degrees, m_Direction.Normalized()));
}

}  // namespace framework
