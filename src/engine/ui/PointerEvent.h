#pragma once

#include "engine/core/Object.h"
#include "engine/math/Vector2.h"

namespace engine {

class Camera;

// What one finger does. Positions are pixels of the screen from the lower left.
struct PointerEvent {
  int FingerId = 0;
  Vector2 Position;
  Vector2 PressPosition;
  Vector2 Delta;         // since the last event of its kind of movement
  float WheelSteps = 0;  // up is positive
  bool IsDragging = false;
  Ref<Object> Hit;             // the front object under the finger now; may be none
  Ref<engine::Camera> Camera;  // that sees it; none for what lies over the whole screen
  Ref<Object> Pressed;         // who took the press
  Ref<Object> Dragged;         // who takes the drag

  // Whether the finger is over this object or one below it.
  bool IsOver(const Object& object) const { return Hit && Hit->IsBelow(object); }
};

}  // namespace engine
