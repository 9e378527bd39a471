#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/ActorLife.h"

namespace battle {

// Remembers whom a piercing projectile has hit, so that it does not hit them in every frame.
class HitMemory {
 public:
  bool Knows(const VornActorBase& actor) const;
  void AddHitActor(VornActorBase& actor);
  int32_t Count() const { return int32_t(m_Hits.size()); }

  void ForgetOlderThan(float seconds);
  // Forgets everybody who is not in kept, and appends them to forgotten.
  void ForgetAllBut(const ActorList& kept, ActorList& forgotten);

 private:
  struct Entry {
    ActorLife Actor;
    double Time = 0;
  };
  std::vector<Entry> m_Hits;
};

}  // namespace battle
