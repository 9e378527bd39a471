#pragma once

#include "engine/graphics/CanvasPicture.h"

namespace engine {

// The largest upright rectangle of a batch behind which nothing can be seen, in canvas units.
// Small ones are not looked for.
Rect FindOpaqueArea(const CanvasPicture& canvas, const CanvasBatch& batch);

}  // namespace engine
