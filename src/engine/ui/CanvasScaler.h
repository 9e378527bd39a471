#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Scales its canvas so that a layout for the reference resolution fits on every screen. On a wider
// or higher screen, the canvas is larger in that direction.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution{1280, 720};

  float PixelsPerUnit(Vector2 screen) const;

  FIELDS(ReferenceResolution)
};

}  // namespace engine
