/*
 * Keeps the running tweens in reusable slots and advances them once per Step. A handle holds a
 * slot and a serial, and Find accepts it only while both match and the run has not ended. Ending a
 * run only marks it, and Step later frees the slot, so callbacks may add or stop tweens while the
 * list is being walked.
 */
#include "engine/animation/TweenRunner.h"

#include "engine/animation/Motion.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"

namespace engine {
namespace {

// Added frame times can be slightly below the exact sum.
constexpr double Tolerance = 1e-6;

void Set(TweenRunner::Run& run, const Vector3& value) {
  if (run.Property != nullptr) {
    run.Property->Set(*run.Target, value);
  } else if (run.Number != nullptr) {
    *run.Number = value.x;
  } else {
    run.Set(value.x);
  }
}

}  // namespace

TweenRunner& TweenRunner::Current() {
  return Motion::Current().Tweens;
}

Tween TweenRunner::Add(Run run) {
  run.Since = Time::Now();
  // Counting starts at 1, because serial 0 marks an empty handle. If slot 2 passes from serial 5
  // to serial 9, old handles with 5 no longer match.
  run.Serial = ++m_LastSerial;
  if (m_Free.empty()) {
    m_Free.push_back(uint32_t(m_Runs.size()));
    m_Runs.emplace_back();
  }
  Tween tween;
  tween.m_Index = m_Free.back();
  tween.m_Serial = run.Serial;
  m_Free.pop_back();
  m_Runs[tween.m_Index] = std::move(run);
  m_Running.push_back(tween.m_Index);
  return tween;
}

TweenRunner::Run* TweenRunner::Find(Tween tween) {
  if (tween.m_Serial == 0 || tween.m_Index >= m_Runs.size()) return nullptr;
  Run& run = m_Runs[tween.m_Index];
  return run.Serial == tween.m_Serial && !run.IsEnded ? &run : nullptr;
}

void TweenRunner::Stop(Tween tween) {
  if (Run* run = Find(tween)) Drop(*run);
}

void TweenRunner::StopAll(const Tracked& target) {
  for (uint32_t index : m_Running) {
    Run& run = m_Runs[index];
    if (run.Body == &target || run.Target == &target) Drop(run);
  }
}

void TweenRunner::Drop(Run& run) {
  run.IsEnded = true;
  // Find returns null for ended runs, so the walk also stops if the chain leads back to its start.
  for (Run* next = Find(run.Next); next != nullptr; next = Find(next->Next)) next->IsEnded = true;
}

void TweenRunner::Begin(Run& run, bool isReversed) {
  run.HasBegun = true;
  if (run.Set) return;
  const Vector3 present =
      run.Property ? run.Property->Get(*run.Target) : Vector3(*run.Number, 0, 0);
  Vector3 aim = run.To;
  if (run.Property != nullptr && run.Property->IsAngles) {
    // From 350 to 10 degrees the difference is 20, so the aim becomes 370 and the value does not
    // run back through 180.
    aim = present + Vector3(DeltaAngle(present.x, aim.x), DeltaAngle(present.y, aim.y),
                            DeltaAngle(present.z, aim.z));
  }
  run.From = isReversed ? aim : present;
  run.To = isReversed ? present : aim;
  if (isReversed) Set(run, run.From);
}

void TweenRunner::Step() {
  // Tweens that are added by callbacks start in the next frame.
  const std::size_t count = m_Running.size();
  std::size_t kept = 0;
  for (std::size_t i = 0; i < count; ++i) {
    const uint32_t index = m_Running[i];
    Run& run = m_Runs[index];
    // A failed run is dropped so that it does not fail again in each frame. If it had already
    // ended, the failure came from its Done call, and its follower has been started and stays.
    if (!run.IsEnded && !Guard([&] { Advance(run); }) && !run.IsEnded) Drop(run);
    if (run.IsEnded) {
      run = Run();
      m_Free.push_back(index);
    } else {
      m_Running[kept++] = index;
    }
  }
  // Closes the gap but keeps tweens added meanwhile. If 7 ends in 4, 7, 9 and a callback adds 2,
  // the list becomes 4, 9, 2.
  m_Running.erase(m_Running.begin() + kept, m_Running.begin() + count);
}

void TweenRunner::Advance(Run& run) {
  if (!run.Target) return Drop(run);
  const double elapsed = Time::Now() - run.Since - run.Delay;
  if (elapsed < -Tolerance) return;
  if (!run.HasBegun) Begin(run, false);
  // Deciding this first makes the last value exact and avoids dividing by a duration of 0.
  const bool isDone = elapsed >= run.Seconds - Tolerance;
  const float share = isDone ? 1.0f : Ease(run.Way, float(elapsed / run.Seconds));
  Set(run, LerpUnclamped(run.From, run.To, share));
  // Setting the value may run a callback that stops this tween, and then Done must not be called.
  if (!isDone || run.IsEnded) return;

  run.IsEnded = true;
  // Uses the planned end and not the present time, so chains do not drift. A start at 10 with a
  // delay of 0.5 and 1 second gives 11.5, even if the frame comes at 11.52.
  if (Run* next = Find(run.Next)) next->Since = run.Since + run.Delay + run.Seconds;
  if (run.Done) run.Done();
}

}  // namespace engine
