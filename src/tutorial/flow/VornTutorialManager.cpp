/*
 * Runs tutorial states one at a time, each as a copy of its asset whose OnComplete leads to the
 * next. LoadState resets the flow and then starts at m_StateIndex, which Reset keeps, so the
 * caller chooses the place beforehand. A callback may reset or reload the flow, and CompleteState
 * therefore checks whether its state is still the current one before it goes on.
 */
#include "tutorial/flow/VornTutorialManager.h"

#include "engine/content/DataAsset.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace tutorial {

using engine::Callback;

REGISTER_CLASS(VornTutorialManager, "Zarn.Vorn.Tutorial.VornTutorialManager");

namespace {

// Holds the routines of the states apart from those that LoadStep starts on the manager itself, so
// that StopState can end the first without the second.
class StepRunner : public engine::Component {};

}  // namespace

void VornTutorialManager::LoadState(std::vector<State> states, Callback<int32_t> onStateComplete,
                                    Callback<> onAllStatesComplete) {
  Reset();
  m_StateList = std::move(states);
  // States whose file cannot be read have been logged. The tutorial skips them.
  std::erase_if(m_StateList, [](const State& state) { return !state; });
  m_OnStateComplete = std::move(onStateComplete);
  m_OnAllStatesComplete = std::move(onAllStatesComplete);
  RunState();
}

void VornTutorialManager::LoadState(State state, Callback<int32_t> onStateComplete,
                                    Callback<> onAllStatesComplete) {
  // A single state is at index 0, whatever index an earlier list has left.
  m_StateIndex = 0;
  LoadState(std::vector{std::move(state)}, std::move(onStateComplete),
            std::move(onAllStatesComplete));
}

void VornTutorialManager::LoadStep(const engine::Shared<VornBaseTutorialStep>& step,
                                   Callback<> onComplete) {
  StartRoutine(
      VornBaseTutorialStep::RunCopy(step, this, step ? step->Path() : "", std::move(onComplete)));
}

void VornTutorialManager::StopState() {
  // The member is emptied before the state is reset, so CurrentId already gives -1 by then.
  if (const State state = std::exchange(m_CurrentState, nullptr)) state->Reset();
  if (m_Runner) m_Runner->StopAllRoutines();
}

void VornTutorialManager::Reset() {
  StopState();
  m_StateList.clear();
  m_OnStateComplete = nullptr;
  m_OnAllStatesComplete = nullptr;
}

void VornTutorialManager::RunState() {
  // An empty list, or an index behind its end, counts as complete.
  if (m_StateIndex >= m_StateList.size()) return m_OnAllStatesComplete();
  if (!m_Runner) m_Runner = GetObject().AddComponent<StepRunner>();
  const State authored = m_StateList[m_StateIndex];
  // The step index and the callback of a run are kept in the copy, so the authored asset can be
  // run again from its start.
  m_CurrentState = engine::CopyAsset(authored);
  SetStateRun(*m_CurrentState);
  m_Runner->StartRoutine(m_CurrentState->Run(m_Runner, authored->Path()));
}

void VornTutorialManager::SetStateRun(VornTutorialState& state) {
  state.OnComplete = {this, &VornTutorialManager::CompleteState};
}

void VornTutorialManager::CompleteState() {
  // Keeps the state alive for the comparison below, even if the callback drops it from the member.
  const State finished = m_CurrentState;
  m_OnStateComplete(finished->Id());
  if (m_CurrentState != finished) return;  // The callback has reset the flow.
  // Cleared before the next run, so CurrentId gives -1 when the callback for all states is called.
  m_CurrentState = nullptr;
  ++m_StateIndex;
  RunState();
}

}  // namespace tutorial
