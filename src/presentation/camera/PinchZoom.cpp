/*
 * Works out the pinch from the current touches and their deltas alone, so nothing has to be kept
 * between frames.
 */
#include "presentation/camera/PinchZoom.h"

#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

namespace presentation {

REGISTER_CLASS(PinchZoom, "Zarn.Vorn.Camera.PinchZoom");

float PinchZoom::Spread() const {
  const std::vector<engine::Touch>& touches = engine::Input::Current().Touches();
  if (touches.size() != 2) return 0;
  for (const engine::Touch& touch : touches) {
    const auto hit = engine::Pointers::Current().FindHit(touch.Position);
    if (hit && hit->GetComponent<engine::Graphic>()) return 0;
  }
  const engine::Vector2 now = touches[0].Position - touches[1].Position;
  // Fingers that are now 300 pixels apart and moved 10 each outwards were 280 apart before, which
  // gives 20. Fingers that close in give a negative number.
  return now.Length() - (now - (touches[0].Delta - touches[1].Delta)).Length();
}

}  // namespace presentation
