/*
 * Turns objects, either by the distance of a drag or at a steady rate over time.
 */
#include "framework/behaviours/RotatableObject.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"

namespace framework {

REGISTER_CLASS(RotatableObject, "Zarn.Vorn.Ui.RotatableObject");
REGISTER_CLASS(Rotate, "Zarn.Vorn.Ui.Rotate");

void RotatableObject::OnDrag(engine::PointerEvent& event) {
  constexpr float DegreesPerPixel = 0.4F;
  // A drag of (10, 5) turns the object by -(10 + 5) * 0.4 = -6 degrees about y.
  if (RotateObject) RotateObject->Turn({0, -(event.Delta.x + event.Delta.y) * DegreesPerPixel, 0});
}

void Rotate::OnUpdate() {
  // By default, a frame of 0.02 s turns 360 * 0.02 / 5 = 1.44 degrees.
  const float degrees = m_Angle * engine::Time::Delta() / m_Time;
  GetObject().SetLocalRotation(GetObject().LocalRotation() *
                               engine::Quaternion::AngleAxis(degrees, m_Direction.Normalized()));
}

}  // namespace framework
