#pragma once

namespace ui {

// Moves a value smoothly towards its target by one frame. False if it had already reached the
// target.
bool Approach(float& value, float target, float speed);

}  // namespace ui
