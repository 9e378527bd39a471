#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Fields.h"
#include "framework/layers/RoutineHelper.h"

namespace framework {

// An example for developers. It counts down with routines and tasks, both in parallel and in
// sequence, and logs the time and the thread of each step. Add it to a scene to see how they work
// together.
class ZarnTaskRoutine : public engine::Component {
 public:
  engine::Routine RoutineCountDown(int count, std::string flag);
  engine::Routine RoutineCountDownSeq(int countDown, std::vector<std::string> flags);
  // Each step takes two seconds. All steps but the first run on worker threads.
  PlainTask TaskAsyncCountDown(int count, std::string flag);
  PlainTask TaskAsyncCountDownSeq(int countDown, std::vector<std::string> flags);
  void VoidAsyncCountDown(int count, std::string flag);
  PlainTask TaskAwaitARoutineWithEx();
  engine::Routine RoutineAwaitATaskWithEx();

  void OnStart() override;

  FIELDS()

 private:
  engine::Routine CountOnWorkers(int count, std::string flag, bool startsOnWorker);
  engine::Routine CountSequence(std::vector<std::string> flags);
  engine::Routine CountHere(int count, std::string flag);
  engine::Routine AwaitRoutine();
  std::string Line(const std::string& operation, const std::string& flag,
                   const std::string& value) const;

  double m_Start = 0;  // When the stopwatch was started.
};

}  // namespace framework
