#pragma once

#include <cstdint>

#include "engine/reflect/Enum.h"

namespace engine {

// The ways from a start to an end. Stored data refers to them by number and by name.
ENUM(Easing, uint8_t, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic,
     EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint,
     EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo,
     EaseInCirc, EaseOutCirc, EaseInOutCirc, Linear, Spring, EaseInBounce, EaseOutBounce,
     EaseInOutBounce, EaseInBack, EaseOutBack, EaseInOutBack, EaseInElastic, EaseOutElastic,
     EaseInOutElastic,
     // At the end from the first moment.
     Immediately);

// The share of the way at time t; t is clamped to 0..1. Some easings pass the end for a while.
float Ease(Easing easing, float t);
float Ease(Easing easing, float from, float to, float t);

}  // namespace engine
