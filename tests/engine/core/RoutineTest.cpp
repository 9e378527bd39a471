/*
 * Runs coroutines on a host component and checks in which frame each wait ends and what ends a
 * routine early. The host's routines append their progress to Said, and the fixture's Step runs
 * one frame and hands over what has gathered there since it was last emptied. Further cases cover
 * routines that stop themselves, end their object, fail or wait for one another, as well as timed
 * calls and worker tasks.
 */
#include "engine/core/Routine.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/Worker.h"

namespace engine {
namespace {

class Host : public Component {
 public:
  // Records its progress after each wait.
  Routine Walk(std::string name, std::vector<Wait> waits) {
    Said += name + "0 ";
    for (std::size_t i = 0; i < waits.size(); ++i) {
      co_await waits[i];
      Said += name + std::to_string(i + 1) + " ";
    }
  }
  Routine StopItself() {
    co_await NextFrame();
    // Stopping from inside does not cut the step short: the code runs on to its next co_await and
    // is never resumed after it.
    Self.Stop();
    Said += "finished the step ";
    co_await NextFrame();
    Said += "never";
  }
  Routine EndItsObject() {
    co_await NextFrame();
    GetObject().DestroyNow();
    Said += "still has its memory ";  // if the memory had been freed, the sanitizer would report it
    *Log += Said;
    co_await NextFrame();
    *Log += "never";
  }
  Routine AskForItsObject() {
    co_await Frames(2);
    GetObject().SetActive(true);
    Said += GetObject().Name();
  }
  Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("on purpose");
  }
  Routine Parent() {
    co_await Walk("child", {NextFrame()});
    Said += "then ";
    co_await Fail();
    Said += "after the failure";
  }

  RoutineHandle Self;
  std::string Said;
  // Points to a string outside the host, so the test can still read it when the host is gone.
  std::string* Log = nullptr;
};

class RoutineTest : public testing::Test {
 protected:
  std::string Step(double seconds = 0.1) {
    m_Application.Step(seconds);
    // Needs a living host, so tests that end it step the application directly.
    return std::exchange(m_Host->Said, "");
  }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
  Ref<Object> m_Object = Object::Create("host");
  Ref<Host> m_Host = m_Object->AddComponent<Host>();
};

TEST_F(RoutineTest, RunsToItsFirstWaitInsideTheCall) {
  // Calling the coroutine only creates it; its first part runs inside StartRoutine.
  Routine routine = m_Host->Walk("a", {NextFrame()});
  EXPECT_EQ(m_Host->Said, "");
  const RoutineHandle handle = m_Host->StartRoutine(std::move(routine));
  EXPECT_EQ(std::exchange(m_Host->Said, ""), "a0 ");
  EXPECT_TRUE(handle.IsRunning());
  EXPECT_EQ(Step(), "a1 ");
  EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, EachWaitEndsInItsFrame) {
  int tests = 0;
  m_Host->StartRoutine(m_Host->Walk("s", {Seconds(0.15), Seconds(0)}));
  m_Host->StartRoutine(m_Host->Walk("f", {Frames(2), NextFrame()}));
  m_Host->StartRoutine(m_Host->Walk("c", {Until([&] { return ++tests == 2; })}));
  m_Host->StartRoutine(m_Host->Walk("x", {FixedStep(), FixedStep()}));
  m_Host->StartRoutine(m_Host->Walk("e", {EndOfFrame(), EndOfFrame()}));
  m_Host->Said.clear();
  // A frame of 0.1 s holds several fixed steps, so x passes both waits at once. After two frames
  // 0.2 s have gone by, which ends the wait of 0.15 s, and the condition has been tested twice.
  // Seconds(0) still takes until the next frame.
  EXPECT_EQ(Step(), "x1 x2 e1 ");
  EXPECT_EQ(Step(), "f1 s1 c1 e2 ");
  EXPECT_EQ(Step(), "f2 s2 ");
}

TEST_F(RoutineTest, ScaledWaitsStandStillWithTheClock) {
  // At scale 0 only the unscaled wait makes progress.
  Time::SetScale(0);
  m_Host->StartRoutine(m_Host->Walk("s", {Seconds(0.05)}));
  m_Host->StartRoutine(m_Host->Walk("u", {UnscaledSeconds(0.05)}));
  m_Host->Said.clear();
  EXPECT_EQ(Step(), "u1 ");
  Time::SetScale(1);
  EXPECT_EQ(Step(), "s1 ");
}

TEST_F(RoutineTest, MayStopItself) {
  m_Host->Self = m_Host->StartRoutine(m_Host->StopItself());
  EXPECT_EQ(Step(), "finished the step ");
  EXPECT_EQ(Step(), "");
}

TEST_F(RoutineTest, MayEndItsOwnObject) {
  std::string log;
  m_Host->Log = &log;
  m_Host->StartRoutine(m_Host->EndItsObject());
  m_Application.Step(0.1);
  m_Application.Step(0.1);
  EXPECT_EQ(log, "still has its memory ");
  EXPECT_FALSE(m_Host);
}

TEST_F(RoutineTest, AMemberRoutineElsewhereKeepsItsObjectsMemory) {
  Ref<Host> service = Object::Create("service")->AddComponent<Host>();
  // The service runs these routines, so ending m_Object does not stop them. They keep the host's
  // memory, although m_Host already reads as none.
  service->StartRoutine(m_Host->Walk("a", {NextFrame()}));
  service->StartRoutine(m_Host->AskForItsObject());
  m_Object->DestroyNow();
  m_Application.Step(0.1);  // would write to freed memory if the host were not kept alive
  m_Application.Step(0.1);
  EXPECT_FALSE(m_Host);
}

TEST_F(RoutineTest, EndsWithItsObjectsActivity) {
  const RoutineHandle handle = m_Host->StartRoutine(m_Host->Walk("a", {NextFrame()}));
  m_Object->SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  // On an inactive object a routine does not even reach its first wait, so "b0" is missing from
  // the text below.
  EXPECT_FALSE(m_Host->StartRoutine(m_Host->Walk("b", {NextFrame()})).IsRunning());
  m_Object->SetActive(true);
  EXPECT_EQ(Step(), "a0 ");
}

TEST_F(RoutineTest, AWaitEndsHoweverTheOtherRoutineEnds) {
  const RoutineHandle parent = m_Host->StartRoutine(m_Host->Parent());
  // "child0" was already written during StartRoutine. The failure in the next frame ends only the
  // awaited routine, and the parent continues.
  EXPECT_EQ(Step(), "child0 child1 then ");
  EXPECT_EQ(Step(), "after the failure");
  EXPECT_FALSE(parent.IsRunning());

  RoutineHandle child = m_Host->StartRoutine(m_Host->Walk("c", {Seconds(100)}));
  // Host and handle are parameters, not captures: a coroutine keeps its parameters, while the
  // captures would vanish with the temporary lambda.
  m_Host->StartRoutine([](Host& host, RoutineHandle child) -> Routine {
    co_await child;
    host.Said += "released";
  }(*m_Host, child));
  child.Stop();
  EXPECT_EQ(Step(), "c0 released");
}

TEST_F(RoutineTest, DelayedAndRepeatedCallsCanBeCancelledSingly) {
  int first = 0, second = 0;
  RoutineHandle repeated = m_Host->CallEvery(0, 0.1f, [&] { ++first; });
  m_Host->CallEvery(0, 0.1f, [&] {
    ++second;
    throw std::runtime_error("on purpose");
  });
  m_Host->CallAfter(0.25f, [&] { repeated.Stop(); });
  for (int i = 0; i < 6; ++i) Step(0.1);
  // The calls come in the frames at 0.1, 0.2 and 0.3 s, and the stop due at 0.25 s takes effect in
  // that third frame. The second series goes on through all six frames even though it throws each
  // time.
  EXPECT_EQ(first, 3);
  EXPECT_EQ(second, 6);
}

TEST_F(RoutineTest, WorkersHandTheirResultToAFrame) {
  m_Host->StartRoutine([](Host& host) -> Routine {
    const Task<int> good = StartTask([] { return 42; });
    // The exception stays in the task, so waiting for it ends normally and HasFailed tells the
    // outcome.
    const Task<int> bad = StartTask([]() -> int { throw std::runtime_error("on purpose"); });
    co_await good;
    co_await bad;
    host.Said = std::to_string(good->Result()) + (bad->HasFailed() ? " failed" : "");
  }(*m_Host));
  std::string said;
  // Workers finish in their own time, so frames are run until the text arrives, 2000 at most.
  for (int i = 0; i < 2000 && said.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    said = Step();
  }
  EXPECT_EQ(said, "42 failed");
}

}  // namespace
}  // namespace engine
