#pragma once

namespace ui {

// One frame's step of a value that eases towards its target, and arrives there. False when it was
// there already.
bool Approach(float& value, float target, float speed);

}  // namespace ui
