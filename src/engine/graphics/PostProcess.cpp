/*
 * Registers the classes for effects, volumes and layers by name, and keeps a PostProcessVolume
 * listed in the current SeenScene from OnEnable until OnDisable.
 */
#include "engine/graphics/PostProcess.h"

#include "engine/graphics/SeenScene.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::PostEffect, "Engine.PostEffect");
REGISTER_CLASS(engine::AmbientOcclusion, "Engine.AmbientOcclusion");
REGISTER_CLASS(engine::ColorGrading, "Engine.ColorGrading");
REGISTER_CLASS(engine::PostProcessVolume, "Engine.PostProcessVolume");
REGISTER_CLASS(engine::PostProcessLayer, "Engine.PostProcessLayer");

namespace engine {

void PostProcessVolume::OnEnable() {
  SeenScene::Current().Add(*this);
}

void PostProcessVolume::OnDisable() {
  SeenScene::Current().Remove(*this);
}

}  // namespace engine
