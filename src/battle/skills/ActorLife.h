#pragma once

#include <cstdint>

#include "engine/core/Ref.h"

namespace battle {

class VornActorBase;

// Refers to an actor for one life. Actors are pooled, so a cast or a projectile that outlasts a
// frame must not mistake the next user of the same object for its caster or target.
class ActorLife {
 public:
  ActorLife() = default;
  ActorLife(VornActorBase* actor);

  // Null once the actor is destroyed, has been reset or bears another id.
  VornActorBase* Get() const;
  // Null also while its object is switched off.
  VornActorBase* GetActive() const;
  // Whether this is the object of that life, which may be over.
  bool IsOrWas(const VornActorBase* actor) const;

 private:
  engine::Ref<VornActorBase> m_Actor;
  int32_t m_Uid = 0;
  uint32_t m_Life = 0;
};

// Neither dead nor knocked down.
bool IsStanding(const VornActorBase& actor);

}  // namespace battle
