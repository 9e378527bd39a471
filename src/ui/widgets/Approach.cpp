/*
 * Eases a value towards its target by a share of the remaining distance.
 */
#include "ui/widgets/Approach.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/math/Mathf.h"

namespace ui {

using engine::Lerp;
using engine::Time;

bool Approach(float& value, float target, float speed) {
  if (value == target) return false;
  value = Lerp(value, target, speed * Time::Delta());
  // The steps keep shrinking, so the last 0.005 is skipped to let the value arrive.
  if (std::abs(value - target) < 0.005f) value = target;
  return true;
}

}  // namespace ui
