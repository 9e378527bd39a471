/*
 * Checks rounding, wrapping, movement towards a target, approximate equality, HTML colours and
 * bounding boxes by examples with known results.
 */
#include "engine/math/Mathf.h"

#include <gtest/gtest.h>

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"

namespace engine {
namespace {

TEST(Mathf, RoundsHalvesToEven) {
  const struct {
    double value, rounded;
  } cases[] = {{0.5, 0},   {1.5, 2},  {2.5, 2},    {-0.5, 0}, {-1.5, -2},
               {-2.5, -2}, {2.49, 2}, {-2.51, -3}, {7, 7}};
  for (const auto& [value, rounded] : cases) EXPECT_EQ(RoundHalfEven(value), rounded) << value;
}

TEST(Mathf, Wraps) {
  // One full turn is added, -30 + 360 = 330, so the result does not keep the sign of the input.
  EXPECT_FLOAT_EQ(Repeat(-30, 360), 330);
  EXPECT_FLOAT_EQ(Repeat(720, 360), 0);
  // The way runs up to 2 and back again, so 2.5 lies 0.5 below the top.
  EXPECT_FLOAT_EQ(PingPong(2.5f, 2), 1.5f);
  EXPECT_FLOAT_EQ(PingPong(-0.5f, 2), 0.5f);
  EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
  // The target is -169, and -169 - 10 = -179 is just short of half a turn, so the sign must stay.
  EXPECT_FLOAT_EQ(DeltaAngle(10, -350 + 180 + 1), -179);
}

TEST(Mathf, MovesWithoutPassingTheTarget) {
  EXPECT_EQ(MoveTowards(1.0f, -5.0f, 2.0f), -1.0f);
  EXPECT_EQ(MoveTowards(1.0f, -5.0f, 9.0f), -5.0f);
  // The target is 5 away, so a step of 2.5 ends exactly halfway.
  EXPECT_EQ(MoveTowards({0, 0, 0}, Vector3{0, 3, 4}, 2.5f), Vector3(0, 1.5f, 2));
  EXPECT_EQ(MoveTowards({0, 0, 0}, Vector3{0, 3, 4}, 5), Vector3(0, 3, 4));
  // A zero vector has no direction and stays zero instead of being divided by its length.
  EXPECT_EQ(Vector3::Zero.Normalized(), Vector3::Zero);
}

TEST(Mathf, ForgivesLastDigitsOnly) {
  EXPECT_TRUE(Approximately(0.1f + 0.2f, 0.3f));
  // The tolerance grows with the numbers, so 0.5 is negligible beside a million while 0.00001
  // beside 1 is not.
  EXPECT_TRUE(Approximately(1e6f, 1e6f + 0.5f));
  EXPECT_FALSE(Approximately(1.0f, 1.00001f));
  EXPECT_FALSE(Approximately(0.0f, 1e-6f));
}

TEST(Color, ReadsHtml) {
  // In the short form each digit counts twice, so the 8 in #0f8 becomes 88 in hexadecimal, or 136.
  const struct {
    const char* text;
    std::optional<Color> color;
  } cases[] = {
      {"#fef500", Color::FromBytes(254, 245, 0)},
      {"#FEF50080", Color::FromBytes(254, 245, 0, 128)},
      {"#0f8", Color::FromBytes(0, 255, 136)},
      {"Orange", Color::FromBytes(255, 165, 0)},
      {"#ff", std::nullopt},
      {"#ggg", std::nullopt},
      {"ora", std::nullopt},
      {"", std::nullopt},
  };
  for (const auto& [text, color] : cases) EXPECT_EQ(Color::TryParseHtml(text), color) << text;
}

TEST(Bounds, MeetsRays) {
  const Bounds box{{0, 0, 10}, {2, 2, 2}};
  // The box is given by centre and size, so it begins at z = 9. The ray's direction has length 5,
  // yet the result is a distance in plain units.
  EXPECT_EQ(box.Intersect({{0, 0, 0}, {0, 0, 5}}), 9.0f);
  // A ray that starts inside the box meets it at distance 0.
  EXPECT_EQ(box.Intersect({{0, 0, 10}, {0, 1, 0}}), 0.0f);
  EXPECT_EQ(box.Intersect({{0, 0, 0}, {0, 0, -1}}), std::nullopt);
  EXPECT_EQ(box.Intersect({{0, 2, 0}, {0, 0, 1}}), std::nullopt);

  Bounds grown = box;
  grown.Encapsulate(Vector3{5, 0, 10});
  EXPECT_EQ(grown, Bounds::FromMinMax({-1, -1, 9}, {5, 1, 11}));
}

}  // namespace
}  // namespace engine
