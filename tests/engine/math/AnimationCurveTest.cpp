#include "engine/math/AnimationCurve.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

using Wrap = AnimationCurve::Wrap;

TEST(AnimationCurve, RunsThroughItsKeys) {
  EXPECT_EQ(AnimationCurve().Evaluate(1), 0.0f);
  EXPECT_FLOAT_EQ(AnimationCurve::Linear(1, 10, 3, 20).Evaluate(1.5f), 12.5f);
  const AnimationCurve fade = AnimationCurve::EaseInOut(0, 1, 1, 0);
  EXPECT_FLOAT_EQ(fade.Evaluate(0.25f), 0.84375f);
  EXPECT_FLOAT_EQ(fade.Evaluate(0.5f), 0.5f);

  constexpr float Step = std::numeric_limits<float>::infinity();
  const AnimationCurve steps{{{2, 7}, {0, 1, 0, Step}, {1, 5, 0, Step}}};
  EXPECT_EQ(steps.Evaluate(0.99f), 1.0f);
  EXPECT_EQ(steps.Evaluate(1.0f), 5.0f);
  EXPECT_EQ(steps.Evaluate(2.0f), 7.0f);
}

TEST(AnimationCurve, GoesOnBeyondItsEnds) {
  const std::vector<AnimationCurve::Key> keys = AnimationCurve::Linear(1, 0, 3, 2).Keys();
  const struct {
    Wrap wrap;
    float before, behind;
  } cases[] = {{Wrap::Clamp, 0.0f, 2.0f}, {Wrap::Loop, 1.5f, 0.5f}, {Wrap::PingPong, 0.5f, 1.5f}};
  for (const auto& [wrap, before, behind] : cases) {
    const AnimationCurve curve{keys, wrap, wrap};
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), before) << static_cast<int>(wrap);
    EXPECT_FLOAT_EQ(curve.Evaluate(3.5f), behind) << static_cast<int>(wrap);
  }
}

}  // namespace
}  // namespace engine
