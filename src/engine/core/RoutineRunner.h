#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

// What is kept of a started routine until it has ended and nobody names it any more.
struct RoutineState : std::enable_shared_from_this<RoutineState> {
  std::coroutine_handle<Routine::promise_type> Frame;
  Component* Host = nullptr;
  std::function<Routine()> Function;  // what a lambda routine has captured lives here
  std::vector<std::shared_ptr<RoutineState>> Waiting;  // for this one's end
  std::shared_ptr<RoutineState> Self;                  // until the end, whoever else names it
  std::exception_ptr Error;                            // what ended it, if it failed
  // The routines of one host.
  RoutineState* Next = nullptr;
  RoutineState* Previous = nullptr;
  bool IsStepping = false;
  bool IsStopped = false;
  bool HasEnded = false;
};

// Steps the started routines of one application. Only routines whose wait is over cost anything,
// and conditions, which are tested once a frame.
class RoutineRunner {
 public:
  RoutineHandle Start(Component& host, Routine routine);
  RoutineHandle Start(Component& host, std::function<Routine()> function);
  void Stop(RoutineState& state);
  // Those of one component.
  void StopAll(Component& host);
  // What a routine failed with; empty unless it did.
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
    bool operator<(const Timed& other) const {  // the earliest on top of a heap
      return Due != other.Due ? Due > other.Due : Order > other.Order;
    }
  };
  struct Conditional {
    std::function<bool()> IsMet;
    Held State;
  };

  RoutineHandle Launch(Component& host, const Held& state, Routine routine);
  void Resume(const Held& state);
  void ResumeAll(std::vector<Held>& states);
  void End(const Held& state);
  void AddTimed(std::vector<Timed>& heap, double due, Held state);
  void TakeDue(std::vector<Timed>& heap, double now, std::vector<Held>& due);

  std::vector<Held> m_Next;  // made in this frame, due in the next
  std::vector<Held> m_Due;
  std::vector<Held> m_Released;  // whoever waited for a routine that was stopped
  std::vector<Held> m_FixedStep;
  std::vector<Held> m_EndOfFrame;
  std::vector<Conditional> m_Conditions;
  std::vector<Timed> m_ByFrame;
  std::vector<Timed> m_ByTime;
  std::vector<Timed> m_ByUnscaledTime;
  uint64_t m_Order = 0;
};

}  // namespace engine
