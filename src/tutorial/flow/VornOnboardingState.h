#pragma once

#include "tutorial/flow/VornOnboardingStep.h"
#include "tutorial/flow/VornTutorialState.h"

namespace tutorial {

// A state of a guided tour. Each step starts at the end of a frame, when the screens have their
// layout. The state stops at the first step that belongs to another scene.
class VornOnboardingState : public VornTutorialState {
 public:
  tutorial::OnboardingScene OnboardingScene = {};  // present scene of the tour
  engine::Callback<> OnStepFail;
  engine::Callback<bool> OnStepBlock;
  // These get the index of a step.
  engine::Callback<std::size_t> OnChangeScene;
  engine::Callback<std::size_t> OnStepRun;
  engine::Callback<std::size_t> OnStepEnd;

  void SetStepIndex(std::size_t index) { m_StepIndex = index; }
  void Reset() override;

 private:
  void OnStepComplete() override;
  engine::Routine DoRun(engine::Shared<VornBaseTutorialStep> step, std::size_t index) override;
  void OnFail() { OnStepFail.Take()(); }
  void OnBlock(bool isBlock) { OnStepBlock(isBlock); }
};

}  // namespace tutorial
