/*
 * Stores a box and passes it to NavWorld while enabled.
 */
#include "engine/navigation/NavObstacle.h"

#include "engine/core/Application.h"
#include "engine/navigation/NavWorld.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(NavObstacle, "Engine.NavObstacle");

void NavObstacle::SetBox(const Vector3& center, const Vector3& size) {
  m_Center = center;
  m_Size = size;
  if (!IsActiveAndEnabled()) return;
  // NavWorld reads the box when it places the obstacle, so a new box needs removing and adding
  // again.
  OnDisable();
  OnEnable();
}

void NavObstacle::OnEnable() {
  Local<NavWorld>().Add(*this);
}

void NavObstacle::OnDisable() {
  Local<NavWorld>().Remove(*this);
}

}  // namespace engine
