/*
 * Connects handles, awaited waits and nested routines to the RoutineRunner of the application,
 * which holds and resumes the suspended frames.
 */
#include "engine/core/Routine.h"

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/RoutineRunner.h"

namespace engine {

bool RoutineHandle::IsRunning() const {
  return m_State && !m_State->HasEnded && !m_State->IsStopped;
}

void RoutineHandle::Stop() {
  if (IsRunning()) Local<RoutineRunner>().Stop(*m_State);
}

void Wait::await_suspend(std::coroutine_handle<Routine::promise_type> frame) {
  Local<RoutineRunner>().Suspend(*frame.promise().State, *this);
}

void WaitForRoutine::await_suspend(std::coroutine_handle<Routine::promise_type> frame) {
  // RoutineRunner::End takes this list when the other routine ends. Sharing the state keeps it
  // valid until then.
  Other.m_State->Waiting.push_back(frame.promise().State->shared_from_this());
}

void Routine::promise_type::unhandled_exception() {
  State->Error = std::current_exception();
  LogCurrentException();
}

RoutineHandle Routine::promise_type::StartNested(Routine routine) {
  // Uses the same host, so StopAll on that component reaches the nested routine too.
  return Local<RoutineRunner>().Start(*State->Host, std::move(routine));
}

}  // namespace engine
