/*
 * Checks the bridge between routines, which advance with the frames, and tasks, whose end can be
 * asked for from outside. Routines run on the component m_Host, and time moves only when a test
 * calls Step, so waits can be counted exactly. The tests cover both directions, a routine that
 * waits for a task and a task that follows a routine, and also a countdown that is checked through
 * the log.
 */
#include "framework/layers/RoutineHelper.h"

#include <gtest/gtest.h>

#include <regex>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "framework/layers/ZarnTaskRoutine.h"

namespace framework {
namespace {

using engine::Object;
using engine::Ref;
using engine::Routine;

class RoutineHelperTest : public testing::Test {
 protected:
  void Step(int frames, double seconds = 0.02) {
    while (frames-- > 0) m_Application.Step(seconds);
  }

  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  Ref<engine::Component> m_Host = Object::Create("host")->AddComponent<engine::Component>();
};

TEST_F(RoutineHelperTest, WaitsForFrames) {
  for (const auto& [count, frames] : {std::pair(-1, 0), {0, 0}, {1, 1}, {10, 10}}) {
    // Starts at -1, so that a routine which never resumes differs from one that waits for 0
    // frames.
    int64_t passed = -1;
    // The lambda takes parameters instead of captures: the closure is gone after this statement,
    // while the parameters live on in the coroutine. The reference stays valid because Step runs
    // before passed leaves its scope.
    m_Host->StartRoutine([](int count, int64_t& passed) -> Routine {
      const int64_t start = engine::Time::Frame();
      co_await WaitFor::Frames(count);
      passed = engine::Time::Frame() - start;
    }(count, passed));
    Step(12);
    EXPECT_EQ(passed, frames);
  }
}

TEST_F(RoutineHelperTest, ARoutineWaitsForATaskAndReadsItsResult) {
  int sum = 0;
  std::string error;
  m_Host->StartRoutine([](engine::Component& host, int& sum, std::string& error) -> Routine {
    auto work = RoutineHelper::AsRoutine(engine::StartTask([] { return 42; }));
    // There is no result before the wait, and reading it throws.
    EXPECT_THROW(work.Result(), engine::NoneError);
    co_await work;
    sum += work.Result();
    RoutineHelper::RoutineWithTask<int> plain(
        RoutineHelper::StartRoutineAsync(host, engine::Seconds(0.1)));
    co_await plain;
    // The wrapped task has no value, so this adds 0 and sum stays 42.
    sum += plain.Result();
    auto failing = RoutineHelper::AsRoutine(
        engine::StartTask([]() -> int { throw std::runtime_error("on purpose"); }));
    // Waiting for a failed task does not throw. The exception comes out of Result(), which is why
    // only that call is inside the try.
    co_await failing;
    try {
      failing.Result();
    } catch (const std::runtime_error& thrown) {
      error = thrown.what();
    }
  }(*m_Host, sum, error));
  // Tasks need real time as well as frames. error is set last, so it marks the end; the limit
  // keeps a stuck routine from hanging the test.
  for (int i = 0; i < 5000 && error.empty(); ++i) {
    Step(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(sum, 42);
  EXPECT_EQ(error, "on purpose");
}

Routine Fail() {
  // Fails a frame later, so the exception arises in a step and not in the call that starts the
  // routine.
  co_await engine::NextFrame();
  throw std::runtime_error("on purpose");
}

TEST_F(RoutineHelperTest, ATaskTellsHowItsRoutineHasEnded) {
  const PlainTask good = RoutineHelper::StartRoutineAsync(*m_Host, engine::Seconds(0.1));
  const PlainTask bad = RoutineHelper::StartRoutineAsync(*m_Host, Fail());
  const PlainTask stopped = RoutineHelper::StartRoutineAsync(*m_Host, engine::Seconds(100));
  EXPECT_FALSE(good->IsDone() || bad->IsDone());
  // 10 * 0.02 = 0.2 seconds: enough for the wait of 0.1, far too little for that of 100.
  Step(10);
  EXPECT_TRUE(good->IsDone() && !good->HasFailed());
  EXPECT_TRUE(bad->HasFailed());
  EXPECT_FALSE(stopped->IsDone());
  // Deactivating the host ends its routines, and a task whose routine was cut off counts as
  // failed. On a host that is inactive already, the task has failed by the time it is returned.
  m_Host->GetObject().SetActive(false);
  EXPECT_TRUE(stopped->HasFailed());
  EXPECT_TRUE(RoutineHelper::StartRoutineAsync(*m_Host, Fail())->HasFailed());
}

TEST_F(RoutineHelperTest, CountsDownASecondAStep) {
  std::string lines;
  engine::Local<engine::Log>().Written.Add(
      this, [&](const engine::LogEntry& entry) { lines += entry.Text + "\n"; });
  const Ref<ZarnTaskRoutine> counter = m_Host->GetObject().AddComponent<ZarnTaskRoutine>();
  // Unlike an inactive object, a disabled component still runs its routines.
  counter->SetEnabled(false);
  const PlainTask all =
      RoutineHelper::StartRoutineAsync(*counter, counter->RoutineCountDown(2, "x"));
  // Counting 2, 1, 0 takes a second for each value, the last included: not done after 2.9 seconds,
  // done after 3.1.
  Step(29, 0.1);
  EXPECT_FALSE(all->IsDone());
  Step(2, 0.1);
  EXPECT_TRUE(all->IsDone());
  // The capitals N and T are placeholders for the value and the milliseconds. Neither letter
  // occurs elsewhere in the pattern, so the replacements touch nothing else.
  const std::string line = "RoutineCountDown：\tx N\t at T \t in thread \\d+\n";
  std::string expected;
  for (const auto& [value, time] : {std::pair("2", "0"), {"1", "1000"}, {"0", "2000"}}) {
    expected +=
        std::regex_replace(std::regex_replace(line, std::regex("N"), value), std::regex("T"), time);
  }
  EXPECT_TRUE(std::regex_match(lines, std::regex(expected))) << lines;
}

}  // namespace
}  // namespace framework
