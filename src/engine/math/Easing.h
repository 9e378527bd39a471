#pragma once

#include <cstdint>

#include "engine/reflect/Enum.h"

namespace engine {

// How a value moves from its start to its end. Data files refer to these by number and by name.
ENUM(Easing, uint8_t, EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic,
     EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseInQuint, EaseOutQuint,
     EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo,
     EaseInCirc, EaseOutCirc, EaseInOutCirc, Linear, Spring, EaseInBounce, EaseOutBounce,
     EaseInOutBounce, EaseInBack, EaseOutBack, EaseInOutBack, EaseInElastic, EaseOutElastic,
     EaseInOutElastic,
     // Reaches the end at once.
     Immediately);

// The progress at time t, which is limited to 0..1. Some easings go beyond the end for a while.
float Ease(Easing easing, float t);
float Ease(Easing easing, float from, float to, float t);

}  // namespace engine
