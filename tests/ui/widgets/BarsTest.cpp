/*
 * Runs a time bar and an effect icon on a bare application, without a scene, and checks how much
 * they show after a number of steps.
 */
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "ui/widgets/bars/StatusEffectUI.h"
#include "ui/widgets/bars/TimeBarUI.h"

namespace ui {
namespace {

class BarsTest : public testing::Test {
 protected:
  void Run(int tenths) {
    for (int i = 0; i < tenths; ++i) m_Application.Step(0.1);
  }

  engine::Application m_Application;
  // Comes before the object, because members are created in this order and the object needs the
  // application.
  engine::Application::Scope m_Scope{m_Application};
  engine::Ref<engine::Object> m_Object = engine::Object::Create("Bar");
  engine::Ref<engine::Image> m_Fill = m_Object->AddComponent<engine::Image>();
};

TEST_F(BarsTest, RunsOverItsDurationAndThenHides) {
  TimeBarUI& bar = *m_Object->AddComponent<TimeBarUI>();
  bar.m_CurrentUI = m_Fill;
  // No duration, or a start beyond the end, leaves the bar hidden.
  for (const auto& [duration, start] : {std::pair(0.0f, 0.0f), {1, 2}}) {
    bar.RunCurrent(duration, start, false);
    EXPECT_FALSE(bar.ActiveUI());
  }
  bar.RunCurrent(2, 0.5f, true);
  Run(10);
  // 1.5 of 2 seconds are over, so a quarter is left.
  EXPECT_NEAR(bar.Current(), 0.25, 0.001);
  Run(7);
  EXPECT_FALSE(bar.ActiveUI());
  EXPECT_EQ(bar.Duration, 0);
}

TEST_F(BarsTest, KeepsAnEffectsTimeWhileItsIconIsHidden) {
  StatusEffectUI& icon = *m_Object->AddComponent<StatusEffectUI>();
  icon.m_StatusIconImage = icon.m_StatusCooldownImage = m_Fill;
  icon.Initialize(nullptr, 10);
  Run(20);
  m_Object->SetActive(false);
  Run(30);
  m_Object->SetActive(true);
  Run(10);
  // 2 + 3 + 1 of 10 seconds, the hidden ones included.
  EXPECT_NEAR(m_Fill->FillAmount(), 0.6, 0.001);

  m_Object->SetActive(false);
  Run(30);
  icon.SetCooldown(4);
  Run(10);
  m_Object->SetActive(true);
  Run(10);
  // The new time began while hidden: 1 + 1 of 4 seconds.
  EXPECT_NEAR(m_Fill->FillAmount(), 0.5, 0.001);
}

}  // namespace
}  // namespace ui
