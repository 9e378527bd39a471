#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/Application.h"
#include "engine/core/NoneError.h"

namespace engine {

// The result of a function on another thread. The main thread sees it in the Arrivals phase of a
// frame, and never in the middle of one. Wait for it with co_await.
template <class T>
class TaskState {
 public:
  bool IsDone() const { return m_IsDone; }
  bool HasFailed() const { return m_Error != nullptr; }
  // Throws the exception of the function if there was one, and NoneError if the result is not
  // ready.
  T& Result() {
    if (m_Error) std::rethrow_exception(m_Error);
    if (!m_Value) ThrowNone(typeid(T));
    return *m_Value;
  }
  void Complete(T value) {
    m_Value = std::move(value);
    m_IsDone = true;
  }
  void Fail(std::exception_ptr error) {
    m_Error = error;
    m_IsDone = true;
  }

 private:
  std::optional<T> m_Value;
  std::exception_ptr m_Error;
  bool m_IsDone = false;
};

template <class T>
using Task = std::shared_ptr<TaskState<T>>;

// Runs the function on a worker thread of the current application.
void RunOnWorker(std::function<void()> work);

template <class Work, class T = std::invoke_result_t<Work>>
requires(!std::is_void_v<T>) Task<T> StartTask(Work work) {
  auto task = std::make_shared<TaskState<T>>();
  RunOnWorker([task, work = std::move(work), &application = Application::Current()]() mutable {
    try {
      auto value = std::make_shared<T>(work());
      application.Post([task, value] { task->Complete(std::move(*value)); });
    } catch (...) {
      application.Post([task, error = std::current_exception()] { task->Fail(error); });
    }
  });
  return task;
}

}  // namespace engine
