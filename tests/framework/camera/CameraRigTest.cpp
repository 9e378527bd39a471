/*
 * Moves cameras with simulated time and checks where they end up. The rig test and the shake test
 * step the application until the motion is over, and also look at it on the way, so a jump to the
 * goal or no motion at all would fail. The angle test needs no steps.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "engine/core/Application.h"
#include "framework/camera/CameraShake.h"
#include "framework/camera/ZarnPolarCamera.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

class CameraRigTest : public testing::Test {
 protected:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(CameraRigTest, ARigGlidesToItsGoalAndLooksAtThePivot) {
  Ref<Object> pivot = Object::Create("pivot"), eye = Object::Create("eye");
  eye->SetPosition({0, 0, 5});
  Ref<ZarnPolarCamera> rig = eye->AddComponent<ZarnPolarCamera>();
  rig->SetPolar(pivot);
  EXPECT_NEAR(rig->CurrRadius(), 5, 1e-4);
  // The eye stands 5 along z from the pivot, and angles count from the x axis towards z, which
  // gives 90 degrees.
  EXPECT_NEAR(rig->CurrPolar(), 90, 1e-3);
  rig->UpdateRadius(8);
  m_Application.Step(0.1);
  EXPECT_TRUE(rig->CurrRadius() > 5 && rig->CurrRadius() < 8);
  for (int i = 0; i < 3; ++i) m_Application.Step(0.1);
  EXPECT_EQ(rig->CurrRadius(), 8);
  EXPECT_NEAR(eye->Position().z, 8, 1e-3);
  EXPECT_NEAR(eye->Forward().z, -1, 1e-3);
  EXPECT_EQ(rig->ClampPolar(200), 200);
  rig->MinPolar = -90;
  rig->MaxPolar = 90;
  EXPECT_EQ(rig->ClampPolar(200), 90);
}

TEST_F(CameraRigTest, DirectionsGoRound) {
  const float pi = std::numbers::pi_v<float>;
  ZarnCameraSphericalCoord place({1, 0, 0}, 0, 10, -pi, pi, 0, 1);
  // A polar angle wraps round, so 7 becomes about 0.717, while an elevation stops at its limit of
  // 1.
  EXPECT_NEAR(place.SetPolarAngle(7).Polar(), 7 - 2 * pi, 1e-5);
  EXPECT_EQ(place.SetElevationAngle(5).Elevation(), 1);
}

TEST_F(CameraRigTest, AShakeLeavesTheCameraWhereItWas) {
  Ref<Object> eye = Object::Create("eye");
  CameraShake& shake = CameraShake::I();
  shake.m_Camera = eye->AddComponent<engine::Camera>();
  shake.ShakeOnce(0.3f, 20, engine::Vector3(1, 1, 10));
  float moved = 0;
  for (int i = 0; i < 20; ++i) {
    // At this point the camera may be off its place. The second shake must still return it to
    // where it stood before the first.
    if (i == 2) shake.ShakeOnce(0.3f, 20);  // starts again
    m_Application.Step(0.03);
    moved = std::max(moved, eye->Position().Length());
  }
  EXPECT_GT(moved, 0.01f);
  EXPECT_NEAR(eye->Position().Length(), 0, 1e-5);
  EXPECT_NEAR(shake.m_Camera->FieldOfView, 60, 1e-4);
}

}  // namespace
}  // namespace framework
