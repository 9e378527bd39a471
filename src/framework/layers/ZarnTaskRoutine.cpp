#include "framework/layers/ZarnTaskRoutine.h"

#include <atomic>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace framework {

using engine::Routine;
using engine::UnscaledSeconds;

REGISTER_CLASS(ZarnTaskRoutine, "Zarn.Core.ZarnTaskRoutine");

namespace {

std::string ThreadNumber() {
  static std::atomic<int> last = 0;
  thread_local const int number = ++last;
  return std::to_string(number);
}

}  // namespace

// Ends with the thread's number, which only the thread itself can add.
std::string ZarnTaskRoutine::Line(const std::string& operation, const std::string& flag,
                                  const std::string& value) const {
  const int64_t elapsed = std::llround((engine::Time::UnscaledNow() - m_Start) * 1000);
  return operation + "：\t" + flag + " " + value + "\t at " + std::to_string(elapsed) +
         " \t in thread ";
}

Routine ZarnTaskRoutine::RoutineCountDown(int count, std::string flag) {
  for (int i = count; i >= 0; --i) {
    engine::LogMessage(Line("RoutineCountDown", flag, std::to_string(i)) + ThreadNumber());
    co_await engine::Seconds(1);
  }
}

Routine ZarnTaskRoutine::RoutineCountDownSeq(int, std::vector<std::string> flags) {
  for (const std::string& flag : flags) co_await RoutineCountDown(3, flag);
}

Routine ZarnTaskRoutine::CountOnWorkers(int count, std::string flag, bool startsOnWorker) {
  for (int i = count; i >= 0; --i) {
    const std::string line = Line("TaskAsyncCountDown", flag, std::to_string(i));
    if (i == count && !startsOnWorker) {
      engine::LogMessage(line + ThreadNumber());
    } else {
      co_await engine::StartTask([line] {
        engine::LogMessage(line + ThreadNumber());
        return true;
      });
    }
    co_await UnscaledSeconds(2);
  }
}

PlainTask ZarnTaskRoutine::TaskAsyncCountDown(int count, std::string flag) {
  return RoutineHelper::StartRoutineAsync(*this, CountOnWorkers(count, std::move(flag), false));
}

Routine ZarnTaskRoutine::CountSequence(std::vector<std::string> flags) {
  for (const std::string& flag : flags) co_await TaskAsyncCountDown(3, flag);
}

PlainTask ZarnTaskRoutine::TaskAsyncCountDownSeq(int, std::vector<std::string> flags) {
  return RoutineHelper::StartRoutineAsync(*this, CountSequence(std::move(flags)));
}

Routine ZarnTaskRoutine::CountHere(int count, std::string flag) {
  for (int i = count; i >= 0; --i) {
    engine::LogMessage(Line("VoidAsyncCountDown", flag, std::to_string(i)) + ThreadNumber());
    co_await UnscaledSeconds(1);
  }
}

void ZarnTaskRoutine::VoidAsyncCountDown(int count, std::string flag) {
  StartRoutine(CountHere(count, std::move(flag)));
}

Routine ZarnTaskRoutine::AwaitRoutine() {
  co_await TaskAsyncCountDown(2, "precoro");
  co_await RoutineHelper::StartRoutineAsync(*this, RoutineCountDown(3, "coro"));
  co_await TaskAsyncCountDown(2, "postcoro");
}

PlainTask ZarnTaskRoutine::TaskAwaitARoutineWithEx() {
  return RoutineHelper::StartRoutineAsync(*this, AwaitRoutine());
}

Routine ZarnTaskRoutine::RoutineAwaitATaskWithEx() {
  co_await RoutineCountDown(2, "pretask");
  co_await RoutineHelper::AsRoutine(TaskAsyncCountDown(3, "task"));
  engine::LogMessage(Line("RoutineAwaitATaskWithEx", "task", "TDone") + ThreadNumber());
  co_await RoutineCountDown(2, "posttask");
}

void ZarnTaskRoutine::OnStart() {
  m_Start = engine::Time::UnscaledNow();
  StartRoutine(RoutineCountDown(3, "BasicCoCallA"));
  StartRoutine(RoutineCountDown(3, "BasicCoCallB"));
  StartRoutine(RoutineCountDownSeq(3, {"BasicCoCallA", "BasicCoCallB"}));
  TaskAsyncCountDown(3, "BasicAsyncCallA");
  TaskAsyncCountDown(3, "BasicAsyncCallB");
  TaskAsyncCountDownSeq(3, {"BasicAsyncCallA", "BasicAsyncCallB"});
  StartRoutine(CountOnWorkers(3, "BasicAsyncCall", true));
}

}  // namespace framework
