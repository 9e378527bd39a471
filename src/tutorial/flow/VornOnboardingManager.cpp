/*
 * Connects each state of the tour to the manager's callbacks and adds the state's index to the
 * step that it reports.
 */
#include "tutorial/flow/VornOnboardingManager.h"

#include "engine/reflect/Describe.h"
#include "tutorial/flow/VornOnboardingState.h"

namespace tutorial {

REGISTER_CLASS(VornOnboardingManager, "Zarn.Vorn.Controller.Onboarding.VornOnboardingManager");

// The state must be a VornOnboardingState, or the cast throws std::bad_cast. Callbacks, scene and
// first step are set before the base class takes over.
void VornOnboardingManager::SetStateRun(VornTutorialState& state) {
  auto& tour = dynamic_cast<VornOnboardingState&>(state);
  tour.OnChangeScene = {this, &VornOnboardingManager::OnChangeScene};
  tour.OnStepFail = {this, &VornOnboardingManager::OnStepFail};
  tour.OnStepBlock = {this, &VornOnboardingManager::OnStepBlock};
  tour.OnStepRun = {this, &VornOnboardingManager::OnStepRun};
  tour.OnStepEnd = {this, &VornOnboardingManager::OnStepEnd};
  tour.OnboardingScene = OnboardingScene;
  tour.SetStepIndex(StepIndex);
  VornTutorialManager::SetStateRun(state);
}

void VornOnboardingManager::CompleteState() {
  // Only the first state uses the given step. A tour that starts at state 1, step 4 goes on with
  // state 2, step 0.
  StepIndex = 0;
  VornTutorialManager::CompleteState();
}

void VornOnboardingManager::OnStepFail() {
  StopState();
  OnboardingStepFail();
}

void VornOnboardingManager::OnChangeScene(std::size_t step) {
  StopState();
  OnboardingChangeScene(StateIndex(), step);
}

}  // namespace tutorial
