#include "engine/core/Worker.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {
namespace {

// Threads are started with the first task. They end with the application, after their present task.
class WorkerPool {
 public:
  ~WorkerPool() {
    {
      std::lock_guard lock(m_Lock);
      m_IsEnding = true;
      m_Work.clear();
    }
    m_HasWork.notify_all();
    for (std::thread& thread : m_Threads) thread.join();
  }

  void Add(std::function<void()> work) {
    std::lock_guard lock(m_Lock);
    m_Work.push_back(std::move(work));
    const std::size_t most = std::clamp(std::thread::hardware_concurrency(), 2u, 4u);
    if (m_Work.size() > m_Idle && m_Threads.size() < most) {
      m_Threads.emplace_back([this, &application = Application::Current()] { Serve(application); });
    }
    m_HasWork.notify_one();
  }

 private:
  void Serve(Application& application) {
    Application::Scope scope(application);  // for the log
    std::unique_lock lock(m_Lock);
    while (true) {
      ++m_Idle;
      m_HasWork.wait(lock, [this] { return m_IsEnding || !m_Work.empty(); });
      --m_Idle;
      if (m_Work.empty()) return;
      const std::function<void()> work = std::move(m_Work.front());
      m_Work.pop_front();
      lock.unlock();
      Guard(work);
      lock.lock();
    }
  }

  std::mutex m_Lock;
  std::condition_variable m_HasWork;
  std::deque<std::function<void()>> m_Work;
  std::vector<std::thread> m_Threads;
  std::size_t m_Idle = 0;  // includes threads that are about to take a task
  bool m_IsEnding = false;
};

}  // namespace

void RunOnWorker(std::function<void()> work) {
  Local<WorkerPool>().Add(std::move(work));
}

}  // namespace engine
