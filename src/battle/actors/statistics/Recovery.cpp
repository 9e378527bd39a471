/*
 * Runs two timers that heal or hurt an actor through its combat system. Regeneration first waits
 * for a time without loss and then heals in steps, while a knocked-down actor loses hit points at
 * a fixed interval. Both methods need the time since their last call, and regeneration recognises
 * harm by comparing the hit points with those it saw last.
 */
#include "battle/actors/statistics/Recovery.h"

#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/config/GameConfigModel.h"

namespace battle {

void Recovery::Reset() {
  m_LastHitPoint = 0;
  m_HitPointRegenerationDelay = m_HitPointRegenerationInterval = m_KnockdownDamageInterval = 0;
}

bool Recovery::IsRegenerating() const {
  const DynamicStatistics& state = m_Actor.Dynamic();
  if (m_Actor.IsMoving && !state.IsRegenOnMove) return false;
  if (state.IsStun || state.IsProvoked || state.IsIncapacitated || state.IsDead) return false;
  return !m_Actor.ActorSkill().IsUsingSkill();
}

void Recovery::HPRegeneration(float deltaTime) {
  const StaticStatistics& numbers = m_Actor.Static();
  // This is a reference, so that the last line stores the hit points after healing. With a copy,
  // healing from 50 to 60 followed by a hit down to 55 would not be noticed as harm.
  const int32_t& hitPoint = m_Actor.Dynamic().HitPoint;
  if (hitPoint == numbers.HitPoint || numbers.HitPointRegeneration <= 0 || !IsRegenerating()) {
    m_HitPointRegenerationDelay = 0;
    return;
  }
  if (m_LastHitPoint > hitPoint) {
    m_HitPointRegenerationDelay = m_HitPointRegenerationInterval = 0;
  } else if (m_HitPointRegenerationDelay < numbers.HitPointRegenerationDelay) {
    m_HitPointRegenerationDelay += deltaTime;
  } else if (m_HitPointRegenerationInterval > 0) {
    m_HitPointRegenerationInterval -= deltaTime;
  } else {
    // The amount is cut to whole hit points: 2.9 heals 2, and 0.8 heals nothing but still starts
    // the next interval.
    if (const auto amount = int32_t(numbers.HitPointRegeneration)) {
      m_Actor.Combat().PerformApplyDamage(&m_Actor,
                                          {.Net = amount, .IsHeal = true, .IsIgnoreImmune = true});
      m_Actor.OnHitPointRegeneration(amount);
    }
    m_HitPointRegenerationInterval = numbers.HitPointRegenerationInterval;
  }
  m_LastHitPoint = hitPoint;
}

void Recovery::KnockdownDamageOverTime(float deltaTime) {
  if (!m_Actor.GetIsIncapacitated() || m_Actor.GetIsDead()) {
    m_KnockdownDamageInterval = 0;
    return;
  }
  const VornActorStatistics& statistics = m_Actor.ActorStatistics();
  const float interval = data::GameConfigModel::I().KnockdownDamageInterval;
  // A rescue only pauses the countdown, which goes on from the same point afterwards.
  if (interval == 0 || statistics.OnRescue()) return;
  // The countdown is 0 when an actor goes down, so the first loss comes without a wait.
  if (m_KnockdownDamageInterval > 0) {
    m_KnockdownDamageInterval -= deltaTime;
    return;
  }
  m_KnockdownDamageInterval = interval;
  if (statistics.KnockdownDamageValue <= 0) return;
  m_Actor.Combat().PerformApplyDamage(
      &m_Actor, {.Net = statistics.KnockdownDamageValue, .IsIgnoreImmune = true});
}

}  // namespace battle
