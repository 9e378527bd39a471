#pragma once

#include "tutorial/flow/VornOnboardingStep.h"
#include "tutorial/flow/VornTutorialManager.h"

namespace tutorial {

// Runs the states of a guided tour. It can start at any step. After an error, and at a step that
// belongs to another scene, it stops without calling either callback of LoadState.
class VornOnboardingManager : public VornTutorialManager {
 public:
  // Set both before LoadState.
  std::size_t StepIndex = 0;  // first step of the first state; all later states start at 0
  tutorial::OnboardingScene OnboardingScene = {};

  engine::Callback<> OnboardingStepFail;
  engine::Callback<bool> OnboardingStepBlock;
  // These get the indexes of a state and of its step.
  engine::Callback<std::size_t, std::size_t> OnboardingStepRun;
  engine::Callback<std::size_t, std::size_t> OnboardingChangeScene;
  engine::Callback<std::size_t, std::size_t> OnboardingStepEnd;

 private:
  void SetStateRun(VornTutorialState& state) override;
  void CompleteState() override;

  void OnStepFail();
  void OnStepBlock(bool isBlock) { OnboardingStepBlock(isBlock); }
  void OnStepRun(std::size_t step) { OnboardingStepRun(StateIndex(), step); }
  void OnChangeScene(std::size_t step);
  void OnStepEnd(std::size_t step) { OnboardingStepEnd(StateIndex(), step); }
};

}  // namespace tutorial
