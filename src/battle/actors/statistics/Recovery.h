#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

// The hit points that come and go with time: regeneration at rest, and bleeding while knocked down.
class Recovery {
 public:
  explicit Recovery(VornActorBase& actor) : m_Actor(actor) {}

  void Reset();
  void HPRegeneration(float deltaTime);
  void KnockdownDamageOverTime(float deltaTime);
  bool IsRegenerating() const;

 private:
  VornActorBase& m_Actor;
  int32_t m_LastHitPoint = 0;
  float m_HitPointRegenerationDelay = 0;     // seconds without harm so far
  float m_HitPointRegenerationInterval = 0;  // seconds to the next step
  float m_KnockdownDamageInterval = 0;       // seconds to the next loss
};

}  // namespace battle
