#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation::VornActorUtility {

// Does nothing without a renderer or a material. The renderer's overrides, such as the flash of a
// hit, belong to the renderer and outlast the change.
inline void ChangeMaterial(const engine::Ref<engine::Renderer>& renderer,
                           const engine::Shared<engine::Material>& material) {
  if (renderer && material) renderer->Materials.assign(1, material);
}

}  // namespace presentation::VornActorUtility
