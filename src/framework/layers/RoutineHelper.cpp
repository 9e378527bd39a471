/*
 * Wraps a routine in a second one that waits for it on the same host and then settles a task. The
 * outer routine owns a Completion, whose destructor settles the task if nothing else has.
 */
#include "framework/layers/RoutineHelper.h"

#include <stdexcept>

#include "engine/core/RoutineRunner.h"

namespace framework {
namespace {

// Makes the task fail if the routine that owns this object ends before it has completed the task.
struct Completion {
  PlainTask Task;
  ~Completion() {
    // After a normal end the task is already done and must not be settled twice.
    if (Task->IsDone()) return;
    Task->Fail(std::make_exception_ptr(std::runtime_error("the routine was stopped")));
  }
};

// The completion is held by pointer because destroying a temporary copy would fail the task too
// early. As a parameter it lives exactly as long as this routine.
engine::Routine Complete(engine::Component& host, engine::Routine routine,
                         std::unique_ptr<Completion> completion) {
  const engine::RoutineHandle running = host.StartRoutine(std::move(routine));
  co_await running;
  if (const std::exception_ptr error = engine::RoutineRunner::ErrorOf(running)) {
    completion->Task->Fail(error);
  } else {
    completion->Task->Complete({});
  }
}

// Turns a bare wait into a routine, so that both overloads share one path.
engine::Routine Only(engine::Wait wait) {
  co_await wait;
}

}  // namespace

PlainTask RoutineHelper::StartRoutineAsync(engine::Component& host, engine::Routine routine) {
  auto task = std::make_shared<PlainTask::element_type>();
  std::unique_ptr<Completion> completion(new Completion{task});
  host.StartRoutine(Complete(host, std::move(routine), std::move(completion)));
  return task;
}

PlainTask RoutineHelper::StartRoutineAsync(engine::Component& host, engine::Wait wait) {
  return StartRoutineAsync(host, Only(std::move(wait)));
}

engine::Routine WaitFor::Frames(int frameCount) {
  if (frameCount > 0) co_await engine::Frames(frameCount);
}

}  // namespace framework
