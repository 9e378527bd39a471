/*
 * Runs queued tasks on a few threads. Add queues a task and wakes a thread, Serve takes tasks from
 * the front, and m_Lock guards the queue and the idle count but is released while a task runs.
 */
#include "engine/core/Worker.h"

#include <algorithm>

#include "engine/core/WorkerPool.h"

namespace engine {

void WorkerPool::Add(std::function<void()> work) {
  std::lock_guard lock(m_Lock);
  m_Work.push_back(std::move(work));
  // hardware_concurrency may be 0, which gives 2 here.
  const std::size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 4u);
  // Two waiting tasks and one idle thread start another.
  if (m_Work.size() > m_Idle && m_Threads.size() < most) {
    m_Threads.emplace_back([this, &application = Application::Current()] { Serve(application); });
  }
  m_HasWork.notify_one();
}

void WorkerPool::End() {
  {
    std::lock_guard lock(m_Lock);
    m_IsEnding = true;
    m_Work.clear();
  }
  m_HasWork.notify_all();
  // Joined without the lock, which Serve needs to finish.
  for (std::thread& thread : std::exchange(m_Threads, {})) thread.join();
}

bool WorkerPool::IsBusy() {
  std::lock_guard lock(m_Lock);
  return !m_Work.empty() || m_Idle < m_Threads.size();
}

void WorkerPool::Serve(Application& application) {
  Application::Scope scope(application);  // for the log
  std::unique_lock lock(m_Lock);
  while (true) {
    ++m_Idle;
    m_HasWork.wait(lock, [this] { return m_IsEnding || !m_Work.empty(); });
    --m_Idle;
    // Empty after the wait means that End was called.
    if (m_Work.empty()) return;
    const std::function<void()> work = std::move(m_Work.front());
    m_Work.pop_front();
    lock.unlock();
    Guard(work);
    lock.lock();
  }
}

void RunOnWorker(std::function<void()> work) {
  Local<WorkerPool>().Add(std::move(work));
}

}  // namespace engine
