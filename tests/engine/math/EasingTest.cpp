/*
 * Compares easing curves with known values at two points and then checks their ends. The form with
 * one number gives the curve itself, and the form with start and end values applies it to a range
 * and limits the time to 0 through 1.
 */
#include "engine/math/Easing.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Easing, FollowsItsCurve) {
  const struct {
    Easing easing;
    // Values at 0.3 and 0.8. EaseInQuad, for example, gives 0.3² = 0.09 and 0.8² = 0.64. The back
    // and elastic curves may leave the range from 0 to 1.
    float early, late;
  } cases[] = {
      {Easing::Linear, 0.30000f, 0.80000f},          {Easing::EaseInQuad, 0.09000f, 0.64000f},
      {Easing::EaseOutCubic, 0.65700f, 0.99200f},    {Easing::EaseInOutQuint, 0.03888f, 0.99488f},
      {Easing::EaseInSine, 0.10899f, 0.69098f},      {Easing::EaseOutCirc, 0.71414f, 0.97980f},
      {Easing::EaseInOutExpo, 0.03125f, 0.99219f},   {Easing::Spring, 0.76142f, 0.97236f},
      {Easing::EaseInBounce, 0.06937f, 0.69750f},    {Easing::EaseOutBounce, 0.68062f, 0.94000f},
      {Easing::EaseInOutBounce, 0.04500f, 0.88625f}, {Easing::EaseOutBack, 0.90713f, 1.04645f},
      {Easing::EaseInOutBack, -0.07883f, 1.09256f},  {Easing::EaseInElastic, -0.00391f, -0.12500f},
      {Easing::EaseOutElastic, 0.87500f, 1.00195f},  {Easing::EaseInOutElastic, 0.02394f, 1.00391f},
  };
  for (const auto& [easing, early, late] : cases) {
    EXPECT_NEAR(Ease(easing, 0.3f), early, 1e-4f) << static_cast<int>(easing);
    EXPECT_NEAR(Ease(easing, 0.8f), late, 1e-4f) << static_cast<int>(easing);
  }
}

TEST(Easing, StartsAndEndsExactly) {
  // Relies on Immediately being the last value of the enumeration, with the others counting up
  // from 0 without gaps.
  for (int i = 0; i < static_cast<int>(Easing::Immediately); ++i) {
    const auto easing = static_cast<Easing>(i);
    EXPECT_EQ(Ease(easing, 10.0f, 20.0f, -1.0f), 10.0f) << i;
    EXPECT_EQ(Ease(easing, 10.0f, 20.0f, 1.5f), 20.0f) << i;
    // Just before the end no limit applies, so a curve that misses 1 and jumps there would show.
    EXPECT_NEAR(Ease(easing, 0.9999f), 1.0f, 0.02f) << i;
  }
  EXPECT_EQ(Ease(Easing::Immediately, 10.0f, 20.0f, 0.0f), 20.0f);
}

}  // namespace
}  // namespace engine
