/*
 * Updates the enabled moving components once per frame, first animators, then tweens, then
 * timelines. Components add themselves when enabled, and Advance removes those that are gone or
 * disabled.
 */
#include "engine/animation/Motion.h"

#include "engine/core/Application.h"
#include "engine/core/Guard.h"

namespace engine {

void MovingComponent::OnEnable() {
  m_EnabledIn = Time::Frame();
  // A component that is disabled and enabled again before the next update is still listed, and
  // must not be added twice.
  if (m_IsListed) return;
  m_IsListed = true;
  Motion& motion = Motion::Current();
  (IsTimeline() ? motion.m_Timelines : motion.m_Animators).push_back(this);
}

Motion::Motion() {
  Application::Current().AddStep(Phase::Animation, [this] {
    Advance(m_Animators);
    Tweens.Step();
    Advance(m_Timelines);
  });
}

Motion& Motion::Current() {
  return Local<Motion>();
}

void Motion::Advance(Movers& movers) {
  const float seconds = Time::Delta();
  // Components that are added during the loop start in the next frame.
  const std::size_t count = movers.size();
  std::size_t kept = 0;
  for (std::size_t i = 0; i < count; ++i) {
    MovingComponent* mover = movers[i].Get();
    if (mover == nullptr) continue;
    if (!mover->IsActiveAndEnabled()) {
      mover->m_IsListed = false;
      continue;
    }
    mover->Pin();  // it may destroy itself
    // In the frame that enabled it, a component advances by 0 seconds.
    Guard([&] { mover->Advance(mover->m_EnabledIn == Time::Frame() ? 0 : seconds); });
    mover->Unpin();
    movers[kept++] = movers[i];
  }
  // With 4 entries at the start, one dropped and one added meanwhile, this erases index 3 and the
  // new entry moves there.
  movers.erase(movers.begin() + kept, movers.begin() + count);
}

}  // namespace engine
