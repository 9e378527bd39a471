#pragma once

#include <functional>
#include <variant>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Worker.h"

namespace framework {

// A task that only tells when it has ended.
using PlainTask = engine::Task<std::monostate>;

// Joins routines, which run in frames, and tasks, whose results come from elsewhere.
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

    // Only once the task is done; throws what the task has thrown.
    T& Result() {
      if (!WrappedTask) {
        m_Watched->Result();
        WrappedTask = std::make_shared<engine::TaskState<T>>();
        WrappedTask->Complete(T());
      }
      return WrappedTask->Result();
    }
    bool IsDone() const { return m_Watched ? m_Watched->IsDone() : WrappedTask->IsDone(); }
    const RoutineWithTask* operator->() const { return this; }  // what co_await asks

   private:
    PlainTask m_Watched;
  };

  // Done once the routine has ended on its host. Fails with what the routine has thrown, or when
  // the host stops it.
  static PlainTask StartRoutineAsync(engine::Component& host, engine::Routine routine);
  static PlainTask StartRoutineAsync(engine::Component& host, engine::Wait wait);

  template <class T>
  static RoutineWithTask<T> AsRoutine(engine::Task<T> task) {
    return RoutineWithTask<T>(std::move(task));
  }
};

struct WaitFor {
  // Goes on at once for 0 or less.
  static engine::Routine Frames(int frameCount);
  // Runs the routines side by side on the host, so that loads which take a few frames each take
  // them together. The progress, from 0 to 1, is told in the order of the list.
  static engine::Routine All(engine::Ref<engine::Component> host,
                             std::vector<engine::Routine> routines,
                             std::function<void(float)> onProgress = nullptr);
};

}  // namespace framework
