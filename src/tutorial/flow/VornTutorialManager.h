#pragma once

#include "tutorial/flow/VornTutorialState.h"

namespace tutorial {

// Runs copies of the states from files, one after another.
class VornTutorialManager : public engine::Component {
 public:
  using State = engine::Shared<VornTutorialState>;

  // Starts at the state index, which the caller must set before. The first callback gets the id of
  // a state.
  void LoadState(std::vector<State> states, engine::Callback<int32_t> onStateComplete,
                 engine::Callback<> onAllStatesComplete);
  void LoadState(State state, engine::Callback<int32_t> onStateComplete,
                 engine::Callback<> onAllStatesComplete);
  // Runs a step in parallel to the states. Reset does not stop it.
  void LoadStep(const engine::Shared<VornBaseTutorialStep>& step, engine::Callback<> onComplete);
  // Stops all steps of the states and everything that they have started. The state index is kept.
  void Reset();
  void SetStateIndex(std::size_t index) { m_StateIndex = index; }
  // -1 while no state runs.
  int32_t CurrentId() const { return m_CurrentState ? m_CurrentState->Id() : -1; }

 protected:
  virtual void SetStateRun(VornTutorialState& state);
  virtual void CompleteState();
  // Stops the present state and its steps without calling back.
  void StopState();
  std::size_t StateIndex() const { return m_StateIndex; }

 private:
  void RunState();

  std::size_t m_StateIndex = 0;
  State m_CurrentState;
  std::vector<State> m_StateList;
  engine::Callback<int32_t> m_OnStateComplete;
  engine::Callback<> m_OnAllStatesComplete;
  engine::Ref<engine::Component> m_Runner;
};

}  // namespace tutorial
