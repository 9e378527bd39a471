#pragma once

#include <chrono>
#include <thread>

#include "engine/core/WorkerPool.h"
#include "engine/http/HttpClient.h"

namespace tests {

// Waits until the current application's worker threads and web requests have ended. They need real
// time, and a simulated clock must not run on meanwhile.
inline void AwaitThreads() {
  while (engine::Local<engine::WorkerPool>().IsBusy() ||
         engine::Local<engine::HttpClient>().IsBusy()) {
    std::this_thread::sleep_for(std::chrono::microseconds(100));
  }
}

}  // namespace tests
