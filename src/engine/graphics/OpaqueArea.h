#pragma once

#include "engine/graphics/CanvasPicture.h"

namespace engine {

// Returns the largest rectangle of a batch that hides everything behind it, in canvas units. Small
// ones are ignored.
Rect FindOpaqueArea(const CanvasPicture& canvas, const CanvasBatch& batch);

}  // namespace engine
