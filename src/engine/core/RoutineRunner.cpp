/*
 * Drives started routines from one wait to the next. Resume runs a frame until it suspends, and by
 * then Suspend has put its state into the queue for that kind of wait; the Run functions take the
 * queues out and resume what is due. A routine leaves through End, which destroys the frame and
 * wakes those that wait for it. BeginFrame has to come before RunFrame, since it hands over the
 * waits for the next frame.
 */
#include "engine/core/RoutineRunner.h"

#include <algorithm>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {
namespace {

// 0.1f is slightly more than 0.1. Without a tolerance, a wait of that length would take an
// additional frame.
constexpr double Tolerance = 1e-6;

}  // namespace

RoutineHandle RoutineRunner::Start(Component& host, Routine routine) {
  const auto state = std::make_shared<RoutineState>();
  if (!host.GetObject().IsActiveInScene()) {
    LogWarning("a routine cannot start on the inactive object " + host.GetObject().Path());
    state->HasEnded = true;
    return RoutineHandle(state);
  }
  // Takes the frame over, so that the destructor of the routine does not destroy it.
  state->Frame = std::exchange(routine.m_Frame, nullptr);
  state->Frame.promise().State = state.get();
  state->Host = &host;
  host.Pin();
  state->Next = host.m_Routines;
  if (state->Next != nullptr) state->Next->Previous = state.get();
  host.m_Routines = state.get();
  // The state owns itself until End clears this, so a routine goes on even if its handle is
  // dropped.
  state->Self = state;
  // Runs the routine up to its first wait before the caller gets the handle.
  Resume(state);
  return RoutineHandle(state);
}

void RoutineRunner::Stop(RoutineState& state) {
  if (state.HasEnded || state.IsStopped) return;
  state.IsStopped = true;
  // A frame must be suspended to be destroyed. While it is stepping, only the mark is set, and
  // Resume ends it afterwards.
  if (!state.IsStepping) End(state.shared_from_this());
}

void RoutineRunner::StopAll(Component& host) {
  // A copy, because routines that are started by the ending ones must not be stopped.
  std::vector<Held> all;
  for (RoutineState* state = host.m_Routines; state != nullptr; state = state->Next) {
    all.push_back(state->shared_from_this());
  }
  // Start puts new routines at the head of the list, so going backwards stops the oldest first.
  for (auto state = all.rbegin(); state != all.rend(); ++state) Stop(**state);
}

void RoutineRunner::Suspend(RoutineState& state, const Wait& wait) {
  Held held = state.shared_from_this();
  switch (wait.Kind) {
    case WaitKind::Frames:
      if (wait.Amount <= 1) {
        m_Next.push_back(std::move(held));
      } else {
        // Frames(3) in frame 10 is due in frame 13.
        AddTimed(m_ByFrame, double(Time::Frame()) + wait.Amount, std::move(held));
      }
      break;
    case WaitKind::Seconds:
    case WaitKind::UnscaledSeconds: {
      const bool isScaled = wait.Kind == WaitKind::Seconds;
      // Written as a negation so that a NaN also waits for just one frame.
      if (!(wait.Amount > Tolerance)) {
        m_Next.push_back(std::move(held));
      } else if (isScaled) {
        AddTimed(m_ByTime, Time::Now() + wait.Amount, std::move(held));
      } else {
        AddTimed(m_ByUnscaledTime, Time::UnscaledNow() + wait.Amount, std::move(held));
      }
      break;
    }
    case WaitKind::Condition:
      m_Conditions.push_back({wait.Condition, std::move(held)});
      break;
    case WaitKind::EndOfFrame:
      m_EndOfFrame.push_back(std::move(held));
      break;
    case WaitKind::FixedStep:
      m_FixedStep.push_back(std::move(held));
      break;
  }
}

void RoutineRunner::BeginFrame() {
  // Moved only here, so a wait for the next frame that begins in a fixed step after this call does
  // not end in the same frame's RunFrame.
  m_Due.insert(m_Due.end(), m_Next.begin(), m_Next.end());
  m_Next.clear();
}

void RoutineRunner::RunFrame() {
  std::vector<Held> due = std::exchange(m_Due, {});
  due.insert(due.end(), m_Released.begin(), m_Released.end());
  m_Released.clear();
  TakeDue(m_ByFrame, double(Time::Frame()), due);
  TakeDue(m_ByTime, Time::Now(), due);
  TakeDue(m_ByUnscaledTime, Time::UnscaledNow(), due);
  // Taken out before the others resume, so conditions they begin to wait for are first checked in
  // the next frame.
  std::vector<Conditional> conditions = std::exchange(m_Conditions, {});
  ResumeAll(due);
  due.clear();
  m_Due = std::move(due);  // keeps its memory for the next frame

  // Waiting routines keep their order, and new ones are added after them.
  std::vector<Conditional> waiting;
  for (Conditional& wait : conditions) {
    if (wait.State->HasEnded) continue;
    bool isMet = false;
    // A condition that fails can never be met, so its routine is stopped instead of being checked
    // again.
    if (!Guard([&] { isMet = wait.IsMet(); })) {
      Stop(*wait.State);
    } else if (isMet) {
      Resume(wait.State);
    } else {
      waiting.push_back(std::move(wait));
    }
  }
  waiting.insert(waiting.end(), std::make_move_iterator(m_Conditions.begin()),
                 std::make_move_iterator(m_Conditions.end()));
  m_Conditions = std::move(waiting);
}

void RoutineRunner::RunFixedStep() {
  std::vector<Held> due = std::exchange(m_FixedStep, {});
  ResumeAll(due);
}

void RoutineRunner::RunEndOfFrame() {
  std::vector<Held> due = std::exchange(m_EndOfFrame, {});
  ResumeAll(due);
}

void RoutineRunner::Resume(const Held& state) {
  if (state->HasEnded || state->IsStopped) return;
  state->IsStepping = true;
  state->Frame.resume();
  state->IsStepping = false;
  // The final suspension keeps a finished frame in existence, so done() can be asked and End can
  // destroy it. A routine that threw gets here too.
  if (state->IsStopped || state->Frame.done()) End(state);
}

void RoutineRunner::ResumeAll(std::vector<Held>& states) {
  for (const Held& state : states) Resume(state);
}

void RoutineRunner::End(const Held& state) {
  if (state->HasEnded) return;
  // Set before the frame is destroyed, because destructors of its local variables may call Stop or
  // ask the handle.
  state->HasEnded = true;
  Component& host = *state->Host;
  if (state->Previous != nullptr) {
    state->Previous->Next = state->Next;
  } else {
    host.m_Routines = state->Next;
  }
  if (state->Next) state->Next->Previous = state->Previous;
  state->Frame.destroy();
  // Comes after the last use of the host, whose memory may depend on this pin.
  host.Unpin();
  // If the routine has ended by itself, those that wait for it continue at once. If it was stopped,
  // they continue later in the frame, because a stop can come from anywhere.
  std::vector<Held> waiting = std::exchange(state->Waiting, {});
  if (state->IsStopped) {
    m_Released.insert(m_Released.end(), waiting.begin(), waiting.end());
  } else {
    ResumeAll(waiting);
  }
  state->Self = nullptr;
}

void RoutineRunner::AddTimed(std::vector<Timed>& heap, double due, Held state) {
  // The running number resumes routines with equal due times in the order in which they began to
  // wait.
  heap.push_back({due, m_Order++, std::move(state)});
  std::push_heap(heap.begin(), heap.end());
}

void RoutineRunner::TakeDue(std::vector<Timed>& heap, double now, std::vector<Held>& due) {
  // A wait of 0.1f that begins at 2.0 is due at about 2.1000000015 and is still taken at 2.1.
  while (!heap.empty() && heap.front().Due <= now + Tolerance) {
    std::pop_heap(heap.begin(), heap.end());
    due.push_back(std::move(heap.back().State));
    heap.pop_back();
  }
}

}  // namespace engine
