/*
 * Keeps a component's own flags and hands the rest to the application's ObjectWorld and
 * RoutineRunner. Delayed and repeated calls are coroutines that go through StartRoutine, so they
 * stop under the same conditions as other routines.
 */
#include "engine/core/Component.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/core/ObjectWorld.h"
#include "engine/core/RoutineRunner.h"
#include "engine/reflect/Class.h"

namespace engine {
namespace {

// Takes the function by value, because the coroutine goes on after its caller has returned and a
// reference would dangle.
Routine CallLater(float seconds, std::function<void()> call) {
  co_await Seconds(seconds);
  call();
}

Routine CallAgain(float firstSeconds, float seconds, std::function<void()> call) {
  double due = Time::Now() + firstSeconds;
  co_await Seconds(firstSeconds);
  while (true) {
    Guard(call);
    // Counts from the planned time and not from that of the frame, so that the rate is right at any
    // frame rate.
    due = std::max(due + seconds, Time::Now());
    // With calls every 0.1 s, one due at 1.00 but made at 1.02 is followed by a wait of 0.08. If
    // it is made at 1.50, the wait is 0 and the missed calls are dropped.
    co_await Seconds(due - Time::Now());
  }
}

}  // namespace

void Component::SetEnabled(bool isEnabled) {
  if (m_IsEnabled == isEnabled || m_IsDestroyed) return;
  m_IsEnabled = isEnabled;
  if (m_Object != nullptr) ObjectWorld::Current().Refresh(*this);
}

bool Component::IsActiveAndEnabled() const {
  return m_IsEnabled && m_Object != nullptr && m_Object->IsActiveInScene();
}

const Class* Component::GetClass() const {
  return Class::Of(typeid(*this));
}

void Component::Destroy() {
  if (m_IsDestroyed) return;
  m_IsDestroyed = true;
  ObjectWorld::Current().MarkDestroyed(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
  return Local<RoutineRunner>().Start(*this, std::move(routine));
}

void Component::StopRoutine(RoutineHandle routine) {
  routine.Stop();
}

void Component::StopAllRoutines() {
  Local<RoutineRunner>().StopAll(*this);
}

RoutineHandle Component::CallAfter(float seconds, std::function<void()> call) {
  return StartRoutine(CallLater(seconds, std::move(call)));
}

RoutineHandle Component::CallEvery(float firstSeconds, float seconds, std::function<void()> call) {
  return StartRoutine(CallAgain(firstSeconds, seconds, std::move(call)));
}

}  // namespace engine
