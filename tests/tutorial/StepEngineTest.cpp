/*
 * Checks the order in which the tutorial managers run their steps, without a game around them.
 * NotingStep and the callbacks of the managers write words into one shared Diary; After runs some
 * frames, returns the text and clears it, so an expectation compares a whole sequence. The plain
 * manager is tested with steps that outlive their completion, the onboarding manager with its
 * starting step, its scenes, blocking and failure.
 */
#include <gtest/gtest.h>

#include "engine/content/DataAsset.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "tutorial/flow/VornOnboardingManager.h"

namespace tutorial {
namespace {

struct Diary {
  std::string Text;
};

void Note(const std::string& word) {
  engine::Local<Diary>().Text += word + " ";
}

// Records its word. If it keeps running after it has completed, it later records the word with a
// full stop.
class NotingStep : public VornOnboardingStep {
 public:
  std::string Word;
  int Lingers = 0;  // in frames
  FIELDS(BASE(VornOnboardingStep), Word, Lingers)

  engine::Routine DoStep(engine::Callback<> onComplete) override {
    Note(Word);
    if (Word == "block") OnBlock(true);
    // A failing step returns without calling onComplete, so the flow is not told to go on.
    if (Word == "fail") co_return OnFail();
    // Completion comes before the lingering, so the next step can start while this one is still
    // suspended.
    onComplete();
    if (Lingers == 0) co_return;
    co_await engine::Frames(Lingers);
    Note(Word + ".");
  }
};
REGISTER_CLASS(NotingStep, "Test.NotingStep");

class StepEngineTest : public testing::Test {
 protected:
  // Loads one state for each list of steps. Their ids are 1, 2 and so on.
  static void Load(VornTutorialManager& manager, const std::string& kind,
                   const std::vector<std::string>& lists) {
    std::vector<VornTutorialManager::State> states;
    for (const std::string& steps : lists) {
      std::string problem;
      const std::string id = std::to_string(states.size() + 1);
      states.emplace_back(std::dynamic_pointer_cast<VornTutorialState>(engine::ReadDataAsset(
          "State.xml", "<" + kind + " Id='" + id + "'><Steps>" + steps + "</Steps></" + kind + ">",
          typeid(VornTutorialState), problem, [](auto) {})));
    }
    manager.LoadState(
        states, [](int32_t id) { Note("#" + std::to_string(id)); }, [] { Note("all"); });
  }
  // Runs this many frames and returns what was recorded since the last call.
  std::string After(int frames) {
    // With 0 frames the result holds only what was recorded without any frame, such as during
    // Load.
    for (int i = 0; i < frames; ++i) m_Application.Step(0.04);
    return std::exchange(engine::Local<Diary>().Text, "");
  }
  VornOnboardingManager& Tour() {
    auto& tour = *engine::Object::Create("Tour")->AddComponent<VornOnboardingManager>();
    const auto noting = [](std::string what) {
      // The word is captured by copy because the returned function outlives this call. State 0 and
      // step 1 give "run01"; both count from 0, unlike the ids in "#1".
      return [what](std::size_t state, std::size_t step) {
        Note(what + std::to_string(state) + std::to_string(step));
      };
    };
    tour.OnboardingStepRun = noting("run");
    tour.OnboardingStepEnd = noting("end");
    tour.OnboardingChangeScene = noting("scene");
    tour.OnboardingStepFail = [] { Note("failed"); };
    tour.OnboardingStepBlock = [](bool isBlock) { Note(isBlock ? "blocked" : "free"); };
    return tour;
  }

  engine::Application m_Application{{}};
  // Must stay below m_Application, so that it is made after it and destroyed before it.
  engine::Application::Scope m_Scope{m_Application};
};

TEST_F(StepEngineTest, AStepGoesOnBesideTheNextUntilTheFlowIsReset) {
  auto& manager = *engine::Object::Create("Flow")->AddComponent<VornTutorialManager>();
  Load(manager, "VornTutorialState",
       {"<NotingStep Word='a' Lingers='2'/><NotingStep Word='b' Lingers='9'/>",
        "<NotingStep Word='c'/>"});
  EXPECT_EQ(After(0), "a b #1 c #2 all ");
  EXPECT_EQ(manager.CurrentId(), -1);
  EXPECT_EQ(After(4), "a. ");
  manager.Reset();
  // Step b still had some of its 9 frames to go. Reset ended it, so "b." is missing.
  EXPECT_EQ(After(20), "");
}

TEST_F(StepEngineTest, ATourIsTakenUpAtAStepAndRestsAtOneOfAnotherScene) {
  const std::vector<std::string> states = {
      "<NotingStep Word='a'/><NotingStep Word='b'/>",
      "<NotingStep Word='c'/><NotingStep Word='d' OnboardingScene='MatchResult'/>"};
  VornOnboardingManager& tour = Tour();
  tour.StepIndex = 1;
  Load(tour, "VornOnboardingState", states);
  EXPECT_EQ(After(0), "") << "It waits for the end of the frame.";
  // StepIndex 1 skips a. Step d belongs to MatchResult, so it is reported as scene11 instead of
  // being run, and neither #2 nor all follows.
  EXPECT_EQ(After(20), "run01 b end01 #1 run10 c end10 scene11 ");
  EXPECT_EQ(tour.CurrentId(), -1);

  tour.OnboardingScene = OnboardingScene::MatchResult;
  // Only the step is set again; the expected run11 shows that the tour resumes in state 1, where
  // it rested.
  tour.StepIndex = 1;
  Load(tour, "VornOnboardingState", states);
  EXPECT_EQ(After(20), "run11 d end11 #2 all ");
}

TEST_F(StepEngineTest, AStepOfATourMayBlockTheInputOrGiveTheTourUp) {
  VornOnboardingManager& tour = Tour();
  Load(tour, "VornOnboardingState",
       {"<NotingStep Word='block'/><NotingStep Word='fail'/><NotingStep Word='never'/>"});
  // There is no end01 and no word from the third step, since a failure gives up the whole tour.
  EXPECT_EQ(After(20), "run00 block blocked end00 run01 fail failed ");
  EXPECT_EQ(tour.CurrentId(), -1);
}

}  // namespace
}  // namespace tutorial
