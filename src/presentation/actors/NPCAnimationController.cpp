/*
 * Sends triggers to the animators below an object and, if enabled, picks random secondary idles.
 * Each trigger then restarts a cycle: a routine waits for the animation's length and sets m_Time,
 * OnUpdate counts it down, and at zero RandomSecondaryIdle sends the next trigger. OnStart must
 * have filled m_AnimatorList before a trigger can reach a figure.
 */
#include "presentation/actors/NPCAnimationController.h"

#include <iterator>

#include "engine/animation/Animator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/actors/ShowRandom.h"

namespace presentation {

REGISTER_CLASS(NPCAnimationController, "Zarn.Vorn.Actor.NPCAnimationController");

namespace {

// Indexed by NPCAnimationType, so the order must match the enum.
constexpr const char* Triggers[] = {"idle",           "secondaryidle1", "secondaryidle2",
                                    "secondaryidle3", "Interact1",      "Interact2",
                                    "Interact3"};
constexpr int SecondaryIdleCount = 3;

}  // namespace

void NPCAnimationController::OnStart() {
  m_AnimatorList = GetObject().GetComponentsInChildren<engine::Animator>();
  SetTrigger(NPCAnimationType::Idle);
}

void NPCAnimationController::SetTrigger(NPCAnimationType npcAnimationType) {
  const auto index = std::size_t(npcAnimationType);
  if (index < std::size(Triggers)) SetTrigger(Triggers[index]);
}

void NPCAnimationController::SetTrigger(const std::string& trigger) {
  for (const auto& animator : m_AnimatorList) {
    if (animator) animator->SetTrigger(trigger);
  }
  DelayRandomAnimation();
}

void NPCAnimationController::DelayRandomAnimation() {
  if (!m_IsRandomSecondaryIdle) return;
  // Zero halts the countdown in OnUpdate until the new routine has set a pause.
  m_Time = 0;
  m_RandomAnimationRoutine.Stop();
  m_RandomAnimationRoutine = StartRoutine(WaitForAnimationEnd());
}

void NPCAnimationController::RandomSecondaryIdle() {
  if (!m_IsRandomSecondaryIdle) return;
  // The upper bound is excluded, so this gives 1 to 3, the values of the secondary idles.
  SetTrigger(NPCAnimationType(ShowRandom().NextInt(1, SecondaryIdleCount + 1)));
}

engine::Routine NPCAnimationController::WaitForAnimationEnd() {
  co_await engine::EndOfFrame();  // until then the animator has not processed the trigger
  if (!m_AnimatorList.empty() && m_AnimatorList.front()) {
    co_await engine::Seconds(m_AnimatorList.front()->CurrentLength());
  }
  m_Time = ShowRandom().NextFloat(m_MinRandomTime, m_MaxRandomTime);
}

void NPCAnimationController::OnUpdate() {
  if (!m_IsRandomSecondaryIdle || m_Time <= 0) return;
  m_Time -= engine::Time::Delta();
  if (m_Time <= 0) RandomSecondaryIdle();
}

}  // namespace presentation
