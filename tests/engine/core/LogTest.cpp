/*
 * Checks that removing a log handler waits for a call of it that is under way on another thread.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/core/Application.h"

namespace engine {
namespace {

TEST(LogTest, NoHandlerStillRunsOnAnotherThreadWhenItsOwnerHasRemovedIt) {
  Application application;
  Application::Scope scope(application);
  Log& log = Local<Log>();
  log.PrintsToConsole = false;
  std::atomic<bool> hasBegun = false, hasEnded = false;
  int owner = 0;
  log.Written.Add(&owner, [&](const LogEntry&) {
    hasBegun = true;
    hasBegun.notify_one();
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    hasEnded = true;
  });
  std::thread other([&] { log.Write({LogKind::Message, "from another thread", {}}); });
  // Once this returns, the handler is in its 50 ms sleep, so RemoveAll has to block until hasEnded
  // is set.
  hasBegun.wait(false);
  log.Written.RemoveAll(&owner);
  EXPECT_TRUE(hasEnded);
  other.join();
}

}  // namespace
}  // namespace engine
