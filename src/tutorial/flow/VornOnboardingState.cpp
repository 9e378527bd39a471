/*
 * Adds a scene check and reports of start and end to the way in which a tutorial state runs its
 * steps.
 */
#include "tutorial/flow/VornOnboardingState.h"

#include "engine/reflect/Describe.h"

namespace tutorial {

REGISTER_CLASS(VornOnboardingStep, "Zarn.Vorn.Controller.Onboarding.VornOnboardingStep");
REGISTER_CLASS(VornOnboardingState, "Zarn.Vorn.Controller.Onboarding.VornOnboardingState");

void VornOnboardingState::Reset() {
  VornTutorialState::Reset();
  OnStepFail = nullptr;
  OnStepBlock = nullptr;
  OnChangeScene = OnStepRun = OnStepEnd = nullptr;
}

void VornOnboardingState::OnStepComplete() {
  // Keeps this state alive until the base call is done, even if the callback drops the last other
  // reference.
  const auto alive = shared_from_this();
  OnStepEnd(m_StepIndex);
  VornTutorialState::OnStepComplete();
}

engine::Routine VornOnboardingState::DoRun(engine::Shared<VornBaseTutorialStep> step,
                                           std::size_t index) {
  // The routine pauses below, and the state must still exist when it resumes.
  const auto alive = shared_from_this();
  co_await engine::EndOfFrame();
  if (auto* guided = dynamic_cast<VornOnboardingStep*>(step.Get())) {
    // A step of another scene is neither reported as run nor started.
    if (guided->OnboardingScene != OnboardingScene) co_return OnChangeScene.Take()(index);
    guided->OnBlock = {this, &VornOnboardingState::OnBlock};
    guided->OnFail = {this, &VornOnboardingState::OnFail};
  }
  OnStepRun(index);
  co_await VornTutorialState::DoRun(step, index);
}

}  // namespace tutorial
