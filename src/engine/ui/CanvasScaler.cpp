/*
 * Scales by the tighter axis: a 1920 by 1440 screen with the default 1280 by 720 gives min(1.5, 2)
 * = 1.5.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(CanvasScaler, "Engine.CanvasScaler");

float CanvasScaler::PixelsPerUnit(Vector2 screen) const {
  if (ReferenceResolution.x <= 0 || ReferenceResolution.y <= 0) return 1;
  const float scale = std::min(screen.x / ReferenceResolution.x, screen.y / ReferenceResolution.y);
  return scale > 0 ? scale : 1;
}

}  // namespace engine
