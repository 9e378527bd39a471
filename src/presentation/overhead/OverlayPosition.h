#pragma once

#include "engine/graphics/Camera.h"
#include "engine/ui/RectTransform.h"

namespace presentation {

// The position of a point of the world on the overlay, in its units and relative to its middle.
inline engine::Vector2 OverlayPosition(const engine::Camera& camera, const engine::Vector3& point,
                                       const engine::RectTransform& overlay) {
  const engine::Vector3 viewport = camera.WorldToViewport(point);
  const engine::Vector2 size = overlay.Size();
  return {(viewport.x - 0.5f) * size.x, (viewport.y - 0.5f) * size.y};
}

}  // namespace presentation
