/*
 * Holds up the workers and counts how often prepared values are made, so that it shows who makes
 * them and when.
 */
#include "engine/core/Prepared.h"

#include <gtest/gtest.h>

#include <atomic>
#include <future>
#include <thread>

#include "engine/core/Application.h"

namespace engine {
namespace {

TEST(PreparedTest, BusyWorkersDelayNobodyAndNothingIsMadeTwiceOrForNobody) {
  std::atomic<int> made = 0, madeToTake = 0;
  {
    Application application;
    Application::Scope scope(application);
    std::promise<void> pause;
    const auto end = pause.get_future().share();
    // These tasks occupy the pool until set_value, so Get and Take must produce their values
    // without a worker.
    for (int i = 0; i < 4; ++i) RunOnWorker([end] { end.wait(); });
    const auto make = [&made] { return ++made; };
    Prepared<int> needed(make);
    EXPECT_EQ(needed.Get(), 1);
    EXPECT_EQ(needed.Take(), 1);
    EXPECT_EQ(needed.Get(), 2) << "made again";
    std::optional<Prepared<int>> unwanted(make);
    unwanted.reset();
    Prepared<int> taken([&madeToTake] { return ++madeToTake; });
    taken.Take();
    const Prepared<int> early(make);
    EXPECT_FALSE(early.IsReady());
    pause.set_value();
    while (!early.IsReady()) std::this_thread::yield();
    EXPECT_EQ(early.Get(), 3);
  }
  // Two for needed and one for early; unwanted ended before its turn. Checked after the
  // application has ended, when no worker can still add to it.
  EXPECT_EQ(made, 3);
  EXPECT_EQ(madeToTake, 1) << "nor again by a worker that comes too late";
}

}  // namespace
}  // namespace engine
