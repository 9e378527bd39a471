/*
 * Runs the steps of one state in order, each as its own routine on the runner. Run starts the
 * first step and then waits frame by frame, while OnStepComplete advances m_StepIndex and starts
 * the next one. When the index has passed the last step, Run calls OnComplete.
 */
#include "tutorial/flow/VornTutorialState.h"

#include "engine/content/DataAsset.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace tutorial {

REGISTER_CLASS(VornTutorialState, "Zarn.Vorn.Tutorial.VornTutorialState");

engine::Routine VornTutorialState::Run(engine::Ref<engine::Component> runner, std::string file) {
  // The routine is suspended between frames and would otherwise hold only a plain pointer to the
  // state.
  const auto alive = shared_from_this();
  m_Runner = runner;
  m_File = std::move(file);
  if (m_StepIndex < m_Steps.size()) CreateStep(m_StepIndex);
  while (m_StepIndex < m_Steps.size()) co_await engine::NextFrame();
  OnComplete.Take()();
}

void VornTutorialState::Reset() {
  // Without a runner, CreateStep starts nothing, even if a step still completes after the reset.
  m_Runner = nullptr;
  m_StepIndex = 0;
  OnComplete = nullptr;
}

void VornTutorialState::CreateStep(std::size_t index) {
  const auto& step = m_Steps[index];
  if (m_Runner) m_Runner->StartRoutine(DoRun(step ? engine::CopyAsset(step) : step, index));
}

engine::Routine VornTutorialState::DoRun(engine::Shared<VornBaseTutorialStep> step,
                                         std::size_t index) {
  // The label counts from 1, so the step at index 0 is called "step 1".
  return VornBaseTutorialStep::Run(std::move(step), m_Runner,
                                   engine::Format("{0}, step {1}", m_File, int(index + 1)),
                                   {this, &VornTutorialState::OnStepComplete});
}

void VornTutorialState::OnStepComplete() {
  // With three steps, the last completion raises the index from 2 to 3. No step is created, and
  // the loop in Run ends.
  if (++m_StepIndex < m_Steps.size()) CreateStep(m_StepIndex);
}

}  // namespace tutorial
