/*
 * Checks the conventions that quaternions and matrices share: the direction of turns, the order of
 * Euler angles, and how points are placed and projected. Rotations are mostly compared by the
 * angle between them or by the vectors they turn, since different Euler angles can describe the
 * same rotation.
 */
#include <gtest/gtest.h>

#include "engine/math/Matrix4.h"

namespace engine {
namespace {

constexpr float Near = 1e-4f;

void ExpectNear(const Vector3& a, const Vector3& b) {
  EXPECT_LT(Distance(a, b), Near) << a.x << ' ' << a.y << ' ' << a.z;
}

TEST(Quaternion, TurnsLeftHanded) {
  ExpectNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward, Vector3::Right);
  ExpectNear(Quaternion::Euler(90, 0, 0) * Vector3::Forward, Vector3::Down);
  ExpectNear(Quaternion::Euler(0, 0, 90) * Vector3::Right, Vector3::Up);
  // Looking to the right turns the object's own right side to the back.
  ExpectNear(Quaternion::LookRotation(Vector3::Right) * Vector3::Right, Vector3::Back);
}

TEST(Quaternion, EulerTurnsAboutZThenXThenY) {
  // The rightmost factor acts first, so this turns about Z, then X, then Y.
  const Quaternion inSteps = Quaternion::AngleAxis(40, Vector3::Up) *
                             Quaternion::AngleAxis(30, Vector3::Right) *
                             Quaternion::AngleAxis(50, Vector3::Forward);
  EXPECT_LT(Angle(Quaternion::Euler(30, 40, 50), inSteps), Near);
  // Angles come back within one turn: -30 becomes 330 and 400 becomes 40.
  ExpectNear(Quaternion::Euler(-30, 400, 50).EulerAngles(), {330, 40, 50});
}

TEST(Quaternion, ReadsBackEveryRotation) {
  // At -90 and 90 the Y and Z turns share an axis and the angles are ambiguous, so the test
  // compares the rotations they produce.
  for (int x = -90; x <= 90; x += 15) {
    for (int y = 0; y < 360; y += 15) {
      for (int z = 0; z < 360; z += 15) {
        const Quaternion q = Quaternion::Euler(x, y, z);
        const Vector3 angles = q.EulerAngles();
        ASSERT_LT(Angle(q, Quaternion::Euler(angles)), 0.01f) << x << ' ' << y << ' ' << z;
        for (const float angle : {angles.x, angles.y, angles.z}) {
          ASSERT_TRUE(angle >= 0.0f && angle < 360.0f) << x << ' ' << y << ' ' << z;
        }
        const Quaternion look = Quaternion::LookRotation(q * Vector3::Forward, q * Vector3::Up);
        ASSERT_LT(Angle(q, look), 0.01f) << x << ' ' << y << ' ' << z;
      }
    }
  }
}

TEST(Quaternion, LooksWhereUpGivesNoHelp) {
  // Here the view runs along the up direction, which then cannot fix the roll. Only the view
  // direction is checked.
  ExpectNear(Quaternion::LookRotation(Vector3::Up) * Vector3::Forward, Vector3::Up);
  ExpectNear(Quaternion::LookRotation(Vector3::Down) * Vector3::Forward, Vector3::Down);
  ExpectNear(Quaternion::LookRotation({1, 0, 0}, {2, 0, 0}) * Vector3::Forward, Vector3::Right);
  EXPECT_EQ(Quaternion::LookRotation(Vector3::Zero), Quaternion::Identity);
}

TEST(Quaternion, SlerpTakesTheShortWay) {
  const Quaternion from = Quaternion::Euler(0, 350, 0);
  const Quaternion to = Quaternion::Euler(0, 50, 0);
  // The short way from 350 to 50 is 60 degrees through 0. A quarter of it is 15, which ends at 5.
  EXPECT_NEAR(Slerp(from, to, 0.25f).EulerAngles().y, 5.0f, Near);
  // A fraction above 1 stops at the target.
  EXPECT_NEAR(Slerp(from, to, 7.0f).EulerAngles().y, 50.0f, Near);
}

TEST(Matrix4, PlacesPointsAndTakesThemBack) {
  const Matrix4 matrix = Matrix4::TRS({1, 2, 3}, Quaternion::Euler(0, 90, 0), {2, 3, 4});
  // Scaling gives (2, 3, 4), the turn makes it (4, 3, -2), and the shift by (1, 2, 3) ends at (5,
  // 5, 1). A vector, as below, skips the shift.
  ExpectNear(matrix.MultiplyPoint({1, 1, 1}), {5, 5, 1});
  ExpectNear(matrix.MultiplyVector({1, 1, 1}), {4, 3, -2});
  const Matrix4 tilted = matrix * Matrix4::TRS({5, 0, 1}, Quaternion::Euler(10, 20, 30), {1, 1, 2});
  ExpectNear(tilted.Inverse().MultiplyPoint(tilted.MultiplyPoint({7, 8, 9})), {7, 8, 9});
  // A scale of 0 cannot be undone, and the answer is then the identity.
  EXPECT_EQ(Matrix4::TRS({}, {}, {1, 0, 1}).Inverse(), Matrix4::Identity);
}

TEST(Matrix4, ProjectsWhatLiesAhead) {
  const Matrix4 perspective = Matrix4::Perspective(90, 2, 1, 100);
  // At 90 degrees and distance 1 the view is 1 high on each side of the centre and, with an aspect
  // of 2, 2 wide. This point is therefore a corner of the near plane, at depth -1.
  ExpectNear(perspective.MultiplyPoint({2, 1, 1}), {1, 1, -1});
  ExpectNear(perspective.MultiplyPoint({-200, 100, 100}), {-1, 1, 1});
  ExpectNear(perspective.Inverse().MultiplyPoint({1, 1, -1}), {2, 1, 1});
  const Matrix4 flat = Matrix4::Orthographic(0, 200, 0, 100, -1, 1);
  // Across a width of 200, x = 50 becomes 50 / 100 - 1 = -0.5.
  ExpectNear(flat.MultiplyPoint({50, 100, 1}), {-0.5f, 1, 1});
}

}  // namespace
}  // namespace engine
