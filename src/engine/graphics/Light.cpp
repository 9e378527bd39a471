/*
 * Enters a light in the list of the seen scene while it is enabled.
 */
#include "engine/graphics/Light.h"

#include "engine/graphics/SeenScene.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Light, "Engine.Light");

namespace engine {

void Light::OnEnable() {
  SeenScene::Current().Add(*this);
}

void Light::OnDisable() {
  SeenScene::Current().Remove(*this);
}

}  // namespace engine
