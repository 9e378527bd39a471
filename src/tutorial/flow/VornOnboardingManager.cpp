#include "tutorial/flow/VornOnboardingManager.h"

#include "engine/reflect/Describe.h"
#include "tutorial/flow/VornOnboardingState.h"

namespace tutorial {

using Manager = VornOnboardingManager;

REGISTER_CLASS(VornOnboardingManager, "Zarn.Vorn.Controller.Onboarding.VornOnboardingManager");

void Manager::SetStateRun(VornTutorialState& state) {
  auto& tour = dynamic_cast<VornOnboardingState&>(state);
  tour.OnChangeScene = {this, &Manager::OnChangeScene};
  tour.OnStepFail = {this, &Manager::OnStepFail};
  tour.OnStepBlock = {this, &Manager::OnStepBlock};
  tour.OnStepRun = {this, &Manager::OnStepRun};
  tour.OnStepEnd = {this, &Manager::OnStepEnd};
  tour.OnboardingScene = OnboardingScene;
  tour.SetStepIndex(StepIndex);
  VornTutorialManager::SetStateRun(state);
}

void Manager::CompleteState() {
  StepIndex = 0;
  VornTutorialManager::CompleteState();
}

void Manager::OnStepFail() {
  StopState();
  OnboardingStepFail();
}

void Manager::OnChangeScene(std::size_t step) {
  StopState();
  OnboardingChangeScene(StateIndex(), step);
}

}  // namespace tutorial
