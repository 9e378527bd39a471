#pragma once

#include <functional>
#include <variant>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Worker.h"

namespace framework {

// A task without a result.
using PlainTask = engine::Task<std::monostate>;

// Adapts between routines, which run frame by frame, and tasks, which complete asynchronously.
struct RoutineHelper {
  // Waits for a task inside a routine, and gives its result afterwards:
  //   auto table = RoutineHelper::AsRoutine(engine::StartTask(parse));
  //   co_await table;
  //   Use(table.Result());
  template <class T>
  class RoutineWithTask {
   public:
    explicit RoutineWithTask(engine::Task<T> task) : WrappedTask(std::move(task)) {}
    // The result is T's default value.
    explicit RoutineWithTask(PlainTask task) requires(!std::is_same_v<T, std::monostate>)
        : m_Watched(std::move(task)) {}

    engine::Task<T> WrappedTask;

    // Call this only once the task is done. It rethrows the task's exception.
    T& Result() {
      if (!WrappedTask) {
        m_Watched->Result();
        WrappedTask = std::make_shared<engine::TaskState<T>>();
        WrappedTask->Complete(T());
      }
      return WrappedTask->Result();
    }
    bool IsDone() const { return m_Watched ? m_Watched->IsDone() : WrappedTask->IsDone(); }
    const RoutineWithTask* operator->() const { return this; }  // co_await polls through this.

   private:
    PlainTask m_Watched;
  };

  // Returns a task that completes when the routine has ended on its host. The task fails if the
  // routine throws or the host stops it.
  static PlainTask StartRoutineAsync(engine::Component& host, engine::Routine routine);
  static PlainTask StartRoutineAsync(engine::Component& host, engine::Wait wait);

  template <class T>
  static RoutineWithTask<T> AsRoutine(engine::Task<T> task) {
    return RoutineWithTask<T>(std::move(task));
  }
};

struct WaitFor {
  // Does not wait if the count is 0 or less.
  static engine::Routine Frames(int frameCount);
};

}  // namespace framework
