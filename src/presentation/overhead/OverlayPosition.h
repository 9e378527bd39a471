#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/RectTransform.h"

namespace presentation {

// Where a point of the world is seen, in the overlay's units from its middle.
inline engine::Vector2 OverlayPosition(const engine::Camera& camera, const engine::Vector3& point,
                                       const engine::RectTransform& overlay) {
  const engine::Vector3 viewport = camera.WorldToViewport(point);
  const engine::Vector2 size = overlay.Size();
  return {(viewport.x - 0.5f) * size.x, (viewport.y - 0.5f) * size.y};
}

}  // namespace presentation
