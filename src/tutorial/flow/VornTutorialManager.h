#pragma once

#include "tutorial/flow/VornTutorialState.h"

namespace tutorial {

// Runs copies of authored states, one after another.
class VornTutorialManager : public engine::Component {
 public:
  using State = engine::Shared<VornTutorialState>;

  // From the state index on, which the caller sets first. The first callback gets a state's id.
  void LoadState(std::vector<State> states, engine::Callback<int32_t> onStateComplete,
                 engine::Callback<> onAllStatesComplete);
  void LoadState(State state, engine::Callback<int32_t> onStateComplete,
                 engine::Callback<> onAllStatesComplete);
  // Beside the states; Reset does not stop it.
  void LoadStep(const engine::Shared<VornBaseTutorialStep>& step, engine::Callback<> onComplete);
  // Stops every step of the states and all that they have started. The state index stays.
  void Reset();
  void SetStateIndex(std::size_t index) { m_StateIndex = index; }
  // -1 while no state runs.
  int32_t CurrentId() const { return m_CurrentState ? m_CurrentState->Id() : -1; }

 protected:
  virtual void SetStateRun(VornTutorialState& state);
  virtual void CompleteState();
  // Ends the running state and its steps without a word to anybody.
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
