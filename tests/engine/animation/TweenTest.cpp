/*
 * Checks tweens by stepping an application in frames of a tenth of a second and reading the
 * changed values afterwards. The fixture supplies the target object, a number to animate and a
 * counter that the OnDone callbacks raise. Covered are delays, reversal, sequences, stopping,
 * destroyed targets, interface elements and routines that wait. The durations are multiples of the
 * frame, so that the expected values can be worked out by hand.
 */
#include "engine/animation/Tween.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

class TweenTest : public testing::Test {
 protected:
  void Step(int frames = 1) {
    for (int i = 0; i < frames; ++i) m_Application.Step(0.1);
  }
  float X() const { return m_Object->LocalPosition().x; }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
  Ref<Object> m_Object = Object::Create("panel");
  int m_Done = 0;
  float m_Number = 1;
};

TEST_F(TweenTest, SetsOutAfterItsDelayAndArrivesOnTime) {
  Tween tween =
      Tween::MoveLocal(m_Object, {10, 0, 0}, 0.3f).Ease(Easing::Linear).Delay(0.2f).OnDone([this] {
        ++m_Done;
      });
  Step();
  m_Object->SetLocalPosition({1, 0, 0});
  Step(2);
  // The start value is read after the delay, not when the tween is made. At 0.3 seconds a third of
  // the way from 1 to 10 is done: 1 + 9 / 3 = 4.
  EXPECT_FLOAT_EQ(X(), 4);
  EXPECT_FALSE(tween.IsDone());
  Step(2);
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(m_Done, 1);
  EXPECT_TRUE(tween.IsDone());
  Step(5);
  EXPECT_EQ(m_Done, 1);
}

TEST_F(TweenTest, RunsTheOtherWayFromTheGivenValue) {
  m_Object->SetLocalPosition({4, 0, 0});
  Tween::MoveLocal(m_Object, {-4, 0, 0}, 0.2f).Ease(Easing::Linear).Delay(0.1f).Reversed();
  // Reversed puts the object at the given value at once, even during the delay, and leads back to
  // where it was.
  EXPECT_EQ(X(), -4);
  Step(2);
  EXPECT_FLOAT_EQ(X(), 0);
  Step();
  EXPECT_EQ(X(), 4);
}

TEST_F(TweenTest, TurnsTheShortWay) {
  m_Object->SetLocalEulerAngles({0, 350, 0});
  Tween::TurnLocal(m_Object, {0, 30, 0}, 0.2f).Ease(Easing::Linear);
  Step();
  // From 350 to 30 the short way is 40 forward, so half of it ends at 370, which is 10. The long
  // way would give 190.
  EXPECT_NEAR(m_Object->LocalEulerAngles().y, 10, 1e-3);
}

TEST_F(TweenTest, ASequenceGoesOnStepByStepAndEndsAsAWhole) {
  const auto play = [this] {
    // The sequence takes four frames: a move, a delay, the number and another move. OnDone is set
    // on the joined tween and so runs once, at the very end.
    m_Object->SetLocalPosition({});
    return Tween::MoveLocal(m_Object, {1, 0, 0}, 0.1f)
        .Then(Tween::Number(m_Object, m_Number, 3, 0.1f).Delay(0.1f))
        .Then(Tween::MoveLocal(m_Object, {2, 0, 0}, 0.1f))
        .OnDone([this] { ++m_Done; });
  };
  Tween last = play();
  Step(3);
  EXPECT_EQ(X(), 1);
  EXPECT_EQ(m_Number, 3);
  Step();
  EXPECT_EQ(X(), 2);
  EXPECT_EQ(m_Done, 1);

  last = play();
  Step(2);
  // After two frames the sequence is still in its delay. Stopping it there also drops the steps to
  // come, and OnDone is not called.
  Tween::StopAll(m_Object);
  EXPECT_TRUE(last.IsDone());
  Step(5);
  EXPECT_EQ(X(), 1);
  EXPECT_EQ(m_Done, 1);
}

TEST_F(TweenTest, MayBeStoppedInItsOwnCallback) {
  std::vector<float> seen;
  // Declared before it is assigned, so that the callback can capture it by reference.
  Tween tween;
  tween = Tween::Value(m_Object, 0, 4, 0.4f,
                       [&](float value) {
                         seen.push_back(value);
                         // May move the list in which the tweens are stored.
                         Tween::MoveLocal(m_Object, {1, 0, 0}, 0);
                         if (value > 1.5f) tween.Stop();
                       })
              .Ease(Easing::Linear)
              .OnDone([this] { ++m_Done; });
  Step(5);
  // The values are 1 and 2; the second exceeds 1.5 and stops the tween, so neither 3 nor 4
  // arrives.
  EXPECT_EQ(seen.size(), 2u);
  EXPECT_EQ(m_Done, 0);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
  Tween tween = Tween::Scale(m_Object, {2, 2, 2}, 1).OnDone([this] { ++m_Done; });
  Step();
  m_Object->Destroy();
  // Two seconds, longer than the tween would have lasted.
  Step(20);
  EXPECT_TRUE(tween.IsDone());
  EXPECT_EQ(m_Done, 0);
  // A tween may also be started on a target that is already destroyed; even with no duration it
  // does not report an end.
  Tween::Scale(m_Object, {2, 2, 2}, 0).Reversed().OnDone([this] { ++m_Done; });
  Step();
  EXPECT_EQ(m_Done, 0);
}

TEST_F(TweenTest, MovesAndFadesInterfaceElements) {
  Ref<Image> image = m_Object->AddComponent<Image>();
  Ref<CanvasGroup> group = m_Object->AddComponent<CanvasGroup>();
  RectTransform& rect = RectOf(*m_Object);
  rect.SetAnchoredPosition({5, 7});
  Tween::MoveAnchoredX(&rect, 500, 0.1f);
  Tween::Fade(group, 0.25f, 0.1f);
  Tween fade = Tween::Fade(image, 0, 0.2f).Ease(Easing::Linear).OnDone([this] { ++m_Done; });
  Step();
  EXPECT_EQ(rect.AnchoredPosition(), Vector2(500, 7));
  EXPECT_EQ(group->Alpha, 0.25f);
  EXPECT_EQ(image->Color.a, 0.5f);
  // Only stops the tweens of this object, as a sound source does with its own fade.
  Tween::StopAll(group);
  EXPECT_FALSE(fade.IsDone());
  // Stopping by object also reaches the tweens of its components, here the fade of the image.
  Tween::StopAll(m_Object);
  EXPECT_TRUE(fade.IsDone());
  Step();
  EXPECT_EQ(image->Color.a, 0.5f);
  EXPECT_EQ(m_Done, 0);
}

TEST_F(TweenTest, RoutinesWaitForIt) {
  Ref<Component> host = m_Object->AddComponent<Component>();
  // The lambda captures nothing, because it is gone before the routine ends. The object is passed
  // by value and lives on in the coroutine; the counter is a reference to the fixture.
  host->StartRoutine([](Ref<Object> object, int& done) -> Routine {
    co_await Tween::MoveLocal(object, {1, 0, 0}, 0.2f).Ease(Easing::Linear);
    ++done;
  }(m_Object, m_Done));
  Step(2);
  EXPECT_EQ(m_Done, 0);
  Step();
  EXPECT_EQ(m_Done, 1);
}

}  // namespace
}  // namespace engine
