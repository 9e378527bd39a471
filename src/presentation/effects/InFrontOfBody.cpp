/*
 * Shifts an object along the line to the main camera in each late update.
 */
#include "presentation/effects/InFrontOfBody.h"

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(InFrontOfBody, "Zarn.Vorn.Effect.InFrontOfBody");

void InFrontOfBody::OnCreate() {
  m_LocalPosition = GetObject().LocalPosition();
}

void InFrontOfBody::OnLateUpdate() {
  const auto camera = engine::Camera::Main();
  if (!camera) return;
  // Starts from the stored local position. From the current one, the object would creep closer to
  // the camera by Distance in every frame.
  const engine::Vector3 place = GetObject().Parent()->ToWorld(m_LocalPosition);
  GetObject().SetPosition(MoveTowards(place, camera->GetObject().Position(), Distance));
}

}  // namespace presentation
