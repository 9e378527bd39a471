#pragma once

#include "engine/core/Object.h"
#include "engine/math/Vector2.h"

namespace engine {

class Camera;

// An event of one finger or the mouse. Positions are in pixels from the lower left corner of the
// screen.
struct PointerEvent {
  int FingerId = 0;
  Vector2 Position;
  Vector2 PressPosition;
  Vector2 Delta;         // since the last event of the same kind
  double Time = 0;       // when the finger was there, like Time::UnscaledNow
  float WheelSteps = 0;  // up is positive
  bool IsDragging = false;
  bool IsCancelled = false;    // the system has taken the finger away
  Ref<Object> Hit;             // front object under the finger now; may be none
  Ref<engine::Camera> Camera;  // camera that sees Hit; none for overlays
  Ref<Object> Pressed;         // object that has taken the press
  Ref<Object> Dragged;         // object that takes the drag

  // Whether the finger is over this object or one of its children.
  bool IsOver(const Object& object) const { return Hit && Hit->IsBelow(object); }
};

}  // namespace engine
