/*
 * Checks curve values between, on and outside the keys.
 */
#include "engine/math/AnimationCurve.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

TEST(AnimationCurve, RunsThroughItsKeys) {
  EXPECT_EQ(AnimationCurve().Evaluate(1), 0.0f);
  const AnimationCurve fade = AnimationCurve::EaseInOut(0, 1, 1, 0);
  // The fade falls as 1 - (3t² - 2t³), which at 0.25 is 1 - 0.15625.
  EXPECT_FLOAT_EQ(fade.Evaluate(0.25f), 0.84375f);
  EXPECT_FLOAT_EQ(fade.Evaluate(0.5f), 0.5f);
  EXPECT_EQ(fade.Evaluate(-1), 1.0f);
  EXPECT_EQ(fade.Evaluate(2), 0.0f);

  constexpr float Step = std::numeric_limits<float>::infinity();
  // The keys are given out of order on purpose. An infinite tangent holds a value until the next
  // key, whose own value counts from exactly its time.
  const AnimationCurve steps{{{2, 7}, {0, 1, 0, Step}, {1, 5, 0, Step}}};
  EXPECT_EQ(steps.Evaluate(0.99f), 1.0f);
  EXPECT_EQ(steps.Evaluate(1.0f), 5.0f);
  EXPECT_EQ(steps.Evaluate(2.0f), 7.0f);
}

}  // namespace
}  // namespace engine
