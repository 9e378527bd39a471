/*
 * Pins down the exact sequence of the random generator, the way its state is saved, and the spread
 * of its results, then checks the noise function for smoothness and range. The generator's state
 * moves on with each draw, so the order of calls decides every later number.
 */
#include "engine/math/Random.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/math/Noise.h"

namespace engine {
namespace {

// If one of these numbers changes, clients and servers of different versions no longer agree.
TEST(Random, DrawsTheSameNumbersEverywhere) {
  Random random{12345};
  EXPECT_EQ(random.NextInt(0, 1000000), 743806);
  EXPECT_EQ(random.NextInt(-5, 5), -4);
  EXPECT_EQ(random.NextFloat(), 0.723302364f);
  EXPECT_EQ(random.NextFloat(-2.5f, 10.0f), 4.41560841f);
  EXPECT_EQ(random.NextInDisc(), Vector2(0.677069783f, 0.428470612f));
  EXPECT_EQ(random.NextInSphere(), Vector3(-0.603844166f, -0.465351701f, 0.340031266f));
}

TEST(Random, ResumesFromASavedState) {
  Random random{1};
  random.NextFloat();
  const Random::State state = random.GetState();
  // The wide range makes it very unlikely that the other seed below draws the same number by
  // chance.
  const int32_t next = random.NextInt(0, 1 << 30);
  random.Seed(99);
  EXPECT_NE(random.NextInt(0, 1 << 30), next);
  random.SetState(state);
  EXPECT_EQ(random.NextInt(0, 1 << 30), next);

  // An empty range also uses up one random number.
  random.SetState(state);
  EXPECT_EQ(random.NextInt(7, 7), 7);
  const Random::State after = random.GetState();
  random.SetState(state);
  random.NextFloat();
  EXPECT_EQ(random.GetState(), after);
}

TEST(Random, SpreadsEvenly) {
  constexpr int Draws = 100000;
  Random random{7};
  std::array<int, 10> counts{};
  Vector2 discSum;
  int inner = 0;
  for (int i = 0; i < Draws; ++i) {
    // The upper bound is exclusive, so the ten values from -5 to 4 fall into slots 0 to 9.
    // Anything else makes at() throw.
    ++counts.at(random.NextInt(-5, 5) + 5);
    const float real = random.NextFloat(3.0f, 3.1f);
    ASSERT_TRUE(real >= 3.0f && real <= 3.1f);
    const Vector2 point = random.NextInDisc();
    ASSERT_LE(point.Length(), 1.0f);
    // Half the radius encloses a quarter of the area, so about 25,000 points belong here. A radius
    // drawn evenly would put half of them inside.
    inner += point.LengthSquared() < 0.25f;
    discSum += point;
    ASSERT_LE(random.NextInSphere().Length(), 1.0f);
  }
  for (const int count : counts) EXPECT_NEAR(count, Draws / 10, 500);
  EXPECT_NEAR(inner, Draws / 4, 700);
  EXPECT_LT(discSum.Length() / Draws, 0.01f);
  constexpr auto Limits = std::numeric_limits<int32_t>();
  // The width of this range does not fit into a signed 32-bit number, so the calculation must not
  // overflow.
  EXPECT_LT(random.NextInt(Limits.min(), Limits.max()), Limits.max());
}

TEST(Noise, IsSmoothAroundAHalf) {
  float sum = 0.0f, min = 1.0f, max = 0.0f;
  constexpr int Steps = 100000;
  for (int i = 0; i < Steps; ++i) {
    const float x = i * 0.01f - 500.0f;
    const float value = Noise(x, 2 * x);
    // A step of 0.001 may change the value by 0.01 at most, so a jump between neighbouring cells
    // would fail here.
    ASSERT_NEAR(value, Noise(x + 0.001f, 2 * x), 0.01f) << x;
    sum += value;
    min = std::min(min, value);
    max = std::max(max, value);
  }
  EXPECT_NEAR(sum / Steps, 0.5f, 0.01f);
  // A constant 0.5 would pass the checks for smoothness and mean, so the noise must also reach low
  // and high values.
  EXPECT_LT(min, 0.2f);
  EXPECT_GT(max, 0.8f);
}

}  // namespace
}  // namespace engine
