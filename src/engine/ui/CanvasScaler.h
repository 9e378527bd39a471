#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Scales its canvas with the screen, so that everything made for the reference resolution fits:
// where the screen is wider or higher than that, the canvas has more room.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution{1280, 720};

  float PixelsPerUnit(Vector2 screen) const;

  FIELDS(ReferenceResolution)
};

}  // namespace engine
