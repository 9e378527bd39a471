/*
 * Checks overlaps and rays for balls, capsules and boxes, which are all the same Shape type with
 * different values. The helpers build a shape upright and then turn its axes, and tables pair the
 * shapes with expected results. Many rows come in pairs just inside and just outside the limit, so
 * that a small error in the geometry shows.
 */
#include "engine/physics/Shape.h"

#include <gtest/gtest.h>

#include "engine/math/Quaternion.h"

namespace engine {
namespace {

// Turns only the axes, so the shape rotates about its own centre.
Shape Turned(Shape shape, const Vector3& degrees) {
  const Quaternion turn = Quaternion::Euler(degrees);
  for (Vector3& axis : shape.Axes) axis = turn * axis;
  return shape;
}

Shape Capsule(const Vector3& center, float radius, float height, const Vector3& degrees = {}) {
  Shape capsule = Shape::Ball(center, radius);
  // The ball is stretched along y. The half size reaches only to the centre of each round end, as
  // the radius adds the rest: a height of 4 and a radius of 0.5 give 1.5. The height must be at
  // least twice the radius, or the value becomes negative.
  capsule.HalfSize.y = height / 2 - radius;
  return Turned(capsule, degrees);
}

Shape Box(const Vector3& center, const Vector3& size, const Vector3& degrees = {}) {
  Shape box;
  box.Center = center;
  box.HalfSize = size / 2;
  return Turned(box, degrees);
}

TEST(ShapeTest, OverlapsWhereTheBodiesMeetAndNotWhereOnlyTheirBoundsDo) {
  const Shape cube = Box({0, 0, 0}, {2, 2, 2});
  const Shape edge = Box({0, 0, 0}, {2, 2, 2}, {0, 45, 0});  // reaches 1.41 along x and z
  const Shape pole = Capsule({0, 0, 0}, 0.5f, 4);
  // The limits follow from distances. The balls at 1.1 are 1.91 apart and touch, those at 1.2 are
  // 2.08 apart and do not. The ball at (1.6, 1.6) is 0.85 from the edge of the cube, between the
  // radii 0.8 and 0.9. A turned box reaches 1.41, so it meets the cube up to a distance of 2.41.
  const struct {
    Shape A, B;
    bool Overlap;
  } cases[] = {
      {Shape::Ball({0, 0, 0}, 1), Shape::Ball({1.1f, 1.1f, 1.1f}, 1), true},
      {Shape::Ball({0, 0, 0}, 1), Shape::Ball({1.2f, 1.2f, 1.2f}, 1), false},
      {cube, Shape::Ball({1.6f, 1.6f, 0}, 0.9f), true},
      {cube, Shape::Ball({1.6f, 1.6f, 0}, 0.8f), false},
      {cube, Shape::Ball({0.1f, 0.2f, 0}, 0.1f), true},
      {edge, Shape::Ball({1.5f, 0, 0}, 0.1f), true},
      {edge, Shape::Ball({1.1f, 0, 1.1f}, 0.5f), false},
      {pole, Shape::Ball({0, 2.4f, 0}, 0.5f), true},
      {pole, Shape::Ball({0.5f, 2.4f, 0}, 0.4f), false},
      {pole, Capsule({0, 0, 0.9f}, 0.5f, 4, {0, 0, 90}), true},
      {pole, Capsule({0, 0, 1.1f}, 0.5f, 4, {0, 0, 90}), false},
      {pole, Capsule({0.9f, 3, 0}, 0.5f, 4), true},
      {pole, Capsule({0.9f, 3.5f, 0}, 0.5f, 4), false},
      // The middle of the capsule is next to an edge.
      {cube, Capsule({2.1f, 0, 0}, 0.5f, 5, {0, 0, 45}), true},
      {cube, Capsule({2.8f, 0, 0}, 0.5f, 5, {0, 0, 45}), false},
      {cube, Box({2.3f, 0, 0}, {2, 2, 2}, {0, 45, 0}), true},
      {cube, Box({2.5f, 0, 0}, {2, 2, 2}, {0, 45, 0}), false},
      {edge, Box({2, 0, 2}, {2, 2, 2}, {45, 0, 0}), false},
      {cube, Box({0, 0, 0}, {100, 0, 100}), true},
  };
  for (const auto& row : cases) {
    EXPECT_EQ(row.A.Overlaps(row.B), row.Overlap) << "row " << &row - cases;
    // The result must not depend on which shape is asked, although the two may be of different
    // kinds.
    EXPECT_EQ(row.B.Overlaps(row.A), row.Overlap) << "row " << &row - cases;
  }
}

TEST(ShapeTest, RaysEnterAtTheSurface) {
  // A real distance is never negative, so -1 can stand for a miss.
  const float never = -1;
  // A ray that starts inside a shape enters at 0. At a height of 2.8 the ray passes 0.8 above the
  // centre of the capsule's round end, where half the chord is 0.6, so it enters at 5 - 0.6 = 4.4.
  // The turned box has its edge at 5 - 1.414.
  const struct {
    Shape Target;
    Vector3 From, Direction;
    float Distance;
  } cases[] = {
      {Shape::Ball({5, 0, 0}, 1), {0, 0, 0}, {1, 0, 0}, 4},
      {Shape::Ball({5, 0, 0}, 1), {0, 0, 0}, {-1, 0, 0}, never},
      {Shape::Ball({5, 1.1f, 0}, 1), {0, 0, 0}, {1, 0, 0}, never},
      {Shape::Ball({5, 0, 0}, 1), {5, 0.5f, 0}, {1, 0, 0}, 0},
      {Capsule({5, 0, 0}, 1, 6), {0, 1.9f, 0}, {1, 0, 0}, 4},
      {Capsule({5, 0, 0}, 1, 6), {5, 10, 0}, {0, -1, 0}, 7},
      {Capsule({5, 0, 0}, 1, 6), {0, 2.8f, 0}, {1, 0, 0}, 4.4f},
      {Capsule({5, 0, 0}, 1, 6), {0, 3.1f, 0}, {1, 0, 0}, never},
      {Capsule({5, 0, 0}, 1, 6, {0, 0, 90}), {0, 0, 0}, {1, 0, 0}, 2},
      {Box({5, 0, 0}, {2, 2, 2}), {0, 0.9f, 0}, {1, 0, 0}, 4},
      {Box({5, 0, 0}, {2, 2, 2}, {0, 45, 0}), {0, 0, 0}, {1, 0, 0}, 3.5857865f},
      {Box({5, 0, 0}, {2, 2, 2}, {0, 45, 0}), {0, 0, 1.5f}, {1, 0, 0}, never},
  };
  for (const auto& row : cases) {
    const float distance = row.Target.Intersect({row.From, row.Direction}).value_or(never);
    EXPECT_NEAR(distance, row.Distance, 1e-5f) << "row " << &row - cases;
  }
}

}  // namespace
}  // namespace engine
