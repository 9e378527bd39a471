#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

// The state of a started routine. It exists until the routine has ended and no handle refers to it.
struct RoutineState : std::enable_shared_from_this<RoutineState> {
  std::coroutine_handle<Routine::promise_type> Frame;
  Component* Host = nullptr;
  std::vector<std::shared_ptr<RoutineState>> Waiting;  // routines that wait for this one
  std::shared_ptr<RoutineState> Self;  // keeps the state alive until the routine has ended
  std::exception_ptr Error;            // exception that has ended the routine, if any
  // The next routine of the same component.
  RoutineState* Next = nullptr;
  RoutineState* Previous = nullptr;
  bool IsStepping = false;
  bool IsStopped = false;
  bool HasEnded = false;
};

// Runs the started routines of one application. Waiting routines cost nothing, except for
// conditions, which are checked once a frame.
class RoutineRunner {
 public:
  RoutineHandle Start(Component& host, Routine routine);
  void Stop(RoutineState& state);
  // Stops all routines of one component.
  void StopAll(Component& host);
  // The exception that has ended the routine; empty if there was none.
  static std::exception_ptr ErrorOf(const RoutineHandle& routine) {
    return routine.m_State ? routine.m_State->Error : nullptr;
  }

  void BeginFrame();
  void RunFrame();
  void RunFixedStep();
  void RunEndOfFrame();

  void Suspend(RoutineState& state, const Wait& wait);

 private:
  using Held = std::shared_ptr<RoutineState>;
  struct Timed {
    double Due;
    uint64_t Order;
    Held State;
    bool operator<(const Timed& other) const {  // so that the earliest is at the top of a heap
      return Due != other.Due ? Due > other.Due : Order > other.Order;
    }
  };
  struct Conditional {
    std::function<bool()> IsMet;
    Held State;
  };

  void Resume(const Held& state);
  void ResumeAll(std::vector<Held>& states);
  void End(const Held& state);
  void AddTimed(std::vector<Timed>& heap, double due, Held state);
  void TakeDue(std::vector<Timed>& heap, double now, std::vector<Held>& due);

  std::vector<Held> m_Next;  // waits from this frame that end in the next one
  std::vector<Held> m_Due;
  std::vector<Held> m_Released;  // routines that waited for one that was stopped
  std::vector<Held> m_FixedStep;
  std::vector<Held> m_EndOfFrame;
  std::vector<Conditional> m_Conditions;
  std::vector<Timed> m_ByFrame;
  std::vector<Timed> m_ByTime;
  std::vector<Timed> m_ByUnscaledTime;
  uint64_t m_Order = 0;
};

}  // namespace engine
