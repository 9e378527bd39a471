#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

// Hit points that change with time: regeneration while unharmed, and bleeding while knocked down.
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
  float m_HitPointRegenerationDelay = 0;     // seconds since the last harm
  float m_HitPointRegenerationInterval = 0;  // seconds to the next step
  float m_KnockdownDamageInterval = 0;       // seconds to the next loss
};

}  // namespace battle
