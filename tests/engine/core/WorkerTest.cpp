#include "engine/core/Worker.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/core/Log.h"

namespace engine {
namespace {

std::atomic<bool> isLogging, wasLoggingAtEnd;

// Belongs to the application and listens to the log.
struct Listener {
  Listener() {
    Local<Log>().Written.Add(this, [](const LogEntry&) {
      isLogging = true;
      isLogging.notify_one();
      std::this_thread::sleep_for(std::chrono::milliseconds(50));
      isLogging = false;
    });
  }
  ~Listener() { wasLoggingAtEnd = isLogging.load(); }
};

TEST(WorkerTest, NothingThatATaskUsesIsDeletedWhileItRuns) {
  {
    Application application;
    const Application::Scope scope(application);
    Local<Log>().PrintsToConsole = false;
    RunOnWorker([] {});  // The pool is older than the listener.
    Local<Listener>();
    RunOnWorker([] { LogMessage("still at work"); });
    isLogging.wait(false);
  }
  EXPECT_FALSE(wasLoggingAtEnd);
}

}  // namespace
}  // namespace engine
