/*
 * Copies the main camera's forward direction to the object in each update; without a main camera,
 * the rotation stays.
 */
#include "presentation/movers/ItemFollow.h"

#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ItemFollow, "Zarn.Vorn.Actor.ItemFollow");

void ItemFollow::OnUpdate() {
  if (const auto camera = engine::Camera::Main())
    GetObject().SetForward(camera->GetObject().Forward());
}

}  // namespace presentation
