#include <gtest/gtest.h>

#include <functional>

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace engine {
namespace {

// Does something in each fixed step, and notes where its object is in each phase.
struct Mover : Component {
  std::function<void()> Do;
  float Ruled = 0, Seen = 0;
  void OnFixedStep() override { Do(); }
  void OnUpdate() override { Ruled = GetObject().Position().x; }
  void OnLateUpdate() override { Seen = GetObject().Position().x; }
};

struct GlideTest : testing::Test {
  Application Game{{.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100}};
  Application::Scope Scope{Game};
  Ref<Mover> Thing = Object::Create("Thing")->AddComponent<Mover>();
  Object& Body = Thing->GetObject();

  // Moves to 1 and then to 2 in one step each, and returns where it is seen a quarter of a step
  // after that.
  float SeenAfter(std::function<void()> inStep) {
    Body.SetPosition({1, 0, 0});
    Thing->Do = std::move(inStep);
    Game.Step(0.025);
    return Thing->Seen;
  }
  void Place(float x) { Body.SetPosition({x, 0, 0}); }
};

TEST_F(GlideTest, OnlyTheViewSeesWhatIsBetweenTwoSteps) {
  Game.Step(0);
  EXPECT_FLOAT_EQ(SeenAfter([&] { Place(2); }), 1.25f);
  EXPECT_EQ(Thing->Ruled, 2);
  EXPECT_EQ(Body.Position().x, 2);
  Game.Step(0.01);
  EXPECT_FLOAT_EQ(Thing->Seen, 1.75f);
}

TEST_F(GlideTest, AJumpDoesNotSlide) {
  const Ref<Object> other = Object::Create("Other");
  other->SetPosition({0.5f, 0, 0});
  Game.Step(0);
  EXPECT_EQ(SeenAfter([&] { Place(9); }), 9) << "far away";
  Game.Step(0.015);
  EXPECT_EQ(SeenAfter([&] {
              Place(2);
              Body.SetActive(false);
              Body.SetActive(true);
            }),
            2)
      << "taken from a pool";
  Game.Step(0.015);
  EXPECT_EQ(SeenAfter([&] { Body.SetParent(other, false); }), 1.5f) << "on another object";
  Body.SetParent(nullptr);
  Game.Step(0.015);
  Place(1.5f);
  Thing->Do = [] {};
  Game.Step(0.005);
  EXPECT_EQ(Thing->Seen, 1.5f) << "outside of the steps";
}

}  // namespace
}  // namespace engine
