/*
 * Drives small screen behaviours with steps of simulated time, so the results don't depend on the
 * real clock. The fixture supplies one object, and each test adds the component it needs, steps
 * the application and compares the state reached.
 */
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "framework/behaviours/CheckDoubleClick.h"
#include "framework/behaviours/ResetScrollPosition.h"
#include "framework/behaviours/RotatableObject.h"
#include "framework/behaviours/UpdateUIExtension.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;

class BehavioursTest : public testing::Test {
 protected:
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  Ref<Object> m_Object = Object::Create("object");
};

TEST_F(BehavioursTest, TwoTapsMustComeInTime) {
  Ref<CheckDoubleClick> taps = m_Object->AddComponent<CheckDoubleClick>();
  int calls = 0;
  const auto tap = [&](double wait) {
    taps->TapScreen([&] { ++calls; }, 0.3f);
    m_Application.Step(wait);
  };
  // The wait follows the tap, so the taps fall at 0, 0.2, 0.3 and 0.7 seconds. The second
  // completes a pair. The third is only 0.1 later but can't use the second again, and the fourth
  // is 0.4 later, over the limit of 0.3.
  tap(0.2);
  tap(0.1);
  EXPECT_EQ(calls, 1);
  tap(0.4);
  tap(0.4);
  EXPECT_EQ(calls, 1);
}

TEST_F(BehavioursTest, BarsReachTheirGoalExactly) {
  Ref<engine::Image> bar = m_Object->AddComponent<engine::Image>();
  bar->SetFillAmount(0);
  bar->StartRoutine(UpdateUIExtension::AdditionImageFill(0.5f, bar));
  bar->StartRoutine(UpdateUIExtension::UpdateScaleRatio(0.3f, m_Object, true));
  for (int i = 0; i < 5; ++i) m_Application.Step(0.02);
  EXPECT_TRUE(bar->FillAmount() > 0 && bar->FillAmount() < 0.5f);
  for (int i = 0; i < 30; ++i) m_Application.Step(0.02);
  EXPECT_EQ(bar->FillAmount(), 0.5f);
  EXPECT_EQ(m_Object->LocalScale().x, 0.3f);
  UpdateUIExtension::SetImageFillRatio(*bar, 1);
  UpdateUIExtension::SetScaleRatio(*m_Object, -0.5f);
  EXPECT_EQ(bar->FillAmount() + m_Object->LocalScale().x, 0);
}

TEST_F(BehavioursTest, TurnsAtItsRate) {
  m_Object->AddComponent<Rotate>();
  m_Application.Step(0.5);
  EXPECT_NEAR(m_Object->EulerAngles().z, 36, 0.01);
}

}  // namespace
}  // namespace framework
