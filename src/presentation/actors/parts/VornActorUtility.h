#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation::VornActorUtility {

// Does nothing without a renderer or a material. The overrides of the renderer, such as the flash
// after a hit, are kept.
inline void ChangeMaterial(const engine::Ref<engine::Renderer>& renderer,
                           const engine::Shared<engine::Material>& material) {
  if (renderer && material) renderer->Materials.assign(1, material);
}

}  // namespace presentation::VornActorUtility
