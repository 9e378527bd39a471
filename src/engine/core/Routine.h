#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Entity.h"

namespace engine {

class Component;
class RoutineRunner;
struct RoutineState;

// A function that can wait, and continues on the main thread. Calling it runs nothing yet:
// Component::StartRoutine runs it until its first wait. Take parameters by value. A lambda must
// capture nothing, because its captures are gone after the first wait. A member routine keeps the
// memory of its object until it ends.
// Inside a routine, co_await NextFrame(), Frames(n), Seconds(s), UnscaledSeconds(s),
// Until(condition), EndOfFrame(), FixedStep(), another Routine, a RoutineHandle or an operation
// with IsDone().
class Routine {
 public:
  struct promise_type;

  Routine(Routine&& other) noexcept : m_Frame(std::exchange(other.m_Frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(m_Frame, other.m_Frame);
    return *this;
  }
  ~Routine();

 private:
  friend class RoutineRunner;
  explicit Routine(std::coroutine_handle<promise_type> frame) : m_Frame(frame) {}

  std::coroutine_handle<promise_type> m_Frame;
};

// Refers to a started routine, to stop it or to wait for it. Does nothing once the routine has
// ended.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool IsRunning() const;
  // If the routine is running at this moment, it continues until its next wait. Routines that it
  // waits for are not stopped.
  void Stop();

 private:
  friend class RoutineRunner;
  friend struct WaitForRoutine;
  explicit RoutineHandle(std::shared_ptr<RoutineState> state) : m_State(std::move(state)) {}

  std::shared_ptr<RoutineState> m_State;
};

// What a routine waits for. Waits for frames and times always end in a later frame.
enum class WaitKind { Frames, Seconds, UnscaledSeconds, Condition, EndOfFrame, FixedStep };

struct Wait {
  WaitKind Kind;
  double Amount = 0;
  std::function<bool()> Condition = nullptr;

  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> frame);
  void await_resume() const {}
};

inline Wait NextFrame() {
  return {WaitKind::Frames, 1};
}
inline Wait Frames(int count) {
  return {WaitKind::Frames, double(count)};
}
inline Wait Seconds(double seconds) {
  return {WaitKind::Seconds, seconds};
}
inline Wait UnscaledSeconds(double seconds) {
  return {WaitKind::UnscaledSeconds, seconds};
}
inline Wait Until(std::function<bool()> condition) {
  return {WaitKind::Condition, 0, std::move(condition)};
}
inline Wait EndOfFrame() {
  return {WaitKind::EndOfFrame};
}
inline Wait FixedStep() {
  return {WaitKind::FixedStep};
}

// Continues when the other routine has ended, for whatever reason.
struct WaitForRoutine {
  RoutineHandle Other;

  bool await_ready() const { return !Other.IsRunning(); }
  void await_suspend(std::coroutine_handle<Routine::promise_type> frame);
  void await_resume() const {}
};

struct Routine::promise_type {
  promise_type() = default;
  // For a member routine, the first argument is its object, whose memory must be kept.
  template <class Self, class... Args>
  explicit promise_type(Self& self, Args&...) {
    if constexpr (std::is_base_of_v<Entity, std::remove_cv_t<Self>>) {
      KeptEntity = const_cast<Entity*>(static_cast<const Entity*>(&self));
      KeptEntity->Pin();
    }
  }
  ~promise_type() {
    if (KeptEntity != nullptr) KeptEntity->Unpin();
  }

  Routine get_return_object() {
    return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
  }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  Wait await_transform(Wait wait) { return wait; }
  WaitForRoutine await_transform(RoutineHandle other) { return {std::move(other)}; }
  // Starts the routine on the same component, and waits until it has ended.
  WaitForRoutine await_transform(Routine routine) { return {StartNested(std::move(routine))}; }
  // Waits for any shared operation with IsDone(), such as loads, downloads and worker tasks.
  template <class Operation>
  requires requires(const Operation& operation) { operation->IsDone(); }
  Wait await_transform(Operation operation) {
    return Until([operation] { return operation->IsDone(); });
  }

  RoutineHandle StartNested(Routine routine);

  RoutineState* State = nullptr;
  Entity* KeptEntity = nullptr;
};

inline Routine::~Routine() {
  if (m_Frame) m_Frame.destroy();
}

}  // namespace engine
