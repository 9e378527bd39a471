#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class Application;

// The worker threads of an application. They are started with the first tasks.
class WorkerPool {
 public:
  ~WorkerPool() { End(); }

  void Add(std::function<void()> work);
  // Drops the waiting tasks, and waits for those that are running.
  void End();
  // Whether a task is waiting or running.
  bool IsBusy();

 private:
  void Serve(Application& application);

  std::mutex m_Lock;
  std::condition_variable m_HasWork;
  std::deque<std::function<void()>> m_Work;
  std::vector<std::thread> m_Threads;
  std::size_t m_Idle = 0;  // includes threads that are about to take a task
  bool m_IsEnding = false;
};

}  // namespace engine
