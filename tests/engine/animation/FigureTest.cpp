/*
 * Loads the shipped figures and plays their animations inside a real Application. The first test
 * poses two figures in the middle of the clip of each controller state and expects an empty log.
 * The second steps a running student and measures a leg joint, with a window and headless.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/animation/Rig.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

// The figures that come with the game have every part that their clips move.
TEST(FigureTest, PlaysEveryStateOfItsController) {
  Application application({.ContentFolders = {"content"}});
  Application::Scope scope(application);
  std::vector<std::string> logged;
  // The listener has to be added before the figures are loaded, or messages written while loading
  // would be missed.
  Local<Log>().Written.Add(&logged, [&](const LogEntry& entry) { logged.push_back(entry.Text); });
  for (const char* name : {"Student", "Monster"}) {
    Ref<Object> figure =
        Object::Copy(Assets::Current().LoadTemplate("Prefab/Figure/" + std::string(name)));
    const Shared<AnimatorController> controller = figure->GetComponent<Animator>()->Controller();
    Rig rig(*figure);
    for (const AnimatorState& state : controller->States) {
      rig.Rest();
      rig.Lay(state.Clip, state.Clip->Length / 2);
      rig.Show();
    }
  }
  EXPECT_THAT(logged, testing::IsEmpty());
}

// How far one leg turns while the student runs for a moment, and what is left of it afterwards.
std::pair<float, float> RunAndStop(bool isHeadless) {
  Application application({.IsHeadless = isHeadless,
                           .ContentFolders = {"content"},
                           .WindowWidth = 16,
                           .WindowHeight = 16});
  Application::Scope scope(application);
  Ref<Object> figure = Object::Copy(Assets::Current().LoadTemplate("Prefab/Figure/Student"));
  Ref<Object> leg = figure->Find("C_Root_Jnt/R_Leg01_Jnt");
  Ref<Animator> animator = figure->GetComponent<Animator>();
  const auto step = [&] {
    application.Step(0.05);
    return Angle(leg->LocalRotation(), Quaternion::Identity);
  };
  // Ten steps of 0.05 make half a second of running; the largest angle counts because the leg
  // swings back and forth.
  float farthest = 0;
  animator->SetBool("running", true);
  for (int i = 0; i < 10; ++i) farthest = std::max(farthest, step());
  animator->SetBool("running", false);
  for (int i = 0; i < 10; ++i) step();
  // Braces evaluate from left to right, so an eleventh step after the stop gives the second value.
  return {farthest, step()};
}

TEST(FigureTest, MovesWhereSomebodySeesIt) {
  const auto [seen, seenAfter] = RunAndStop(false);
  EXPECT_GT(seen, 30);
  EXPECT_LT(seenAfter, 0.1f);
  // Exact zeros: without a window the leg must not turn at all, not just very little.
  EXPECT_EQ(RunAndStop(true), std::pair(0.0f, 0.0f));
}

}  // namespace
}  // namespace engine
