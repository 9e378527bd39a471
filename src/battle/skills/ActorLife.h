#pragma once

#include <cstdint>

#include "engine/core/Ref.h"

namespace battle {

class VornActorBase;

// Refers to an actor until it returns to its pool. Casts and projectiles last for several frames.
// Without this class they could mistake the next actor in the same object for their caster or
// target.
class ActorLife {
 public:
  ActorLife() = default;
  ActorLife(VornActorBase* actor);

  // Null if the actor was destroyed or reset, or has a new id.
  VornActorBase* Get() const;
  // Also null while its object is inactive.
  VornActorBase* GetActive() const;
  // Whether this is the referenced object, even if it has been reset since.
  bool IsOrWas(const VornActorBase* actor) const;

 private:
  engine::Ref<VornActorBase> m_Actor;
  int32_t m_Uid = 0;
  uint32_t m_Life = 0;
};

// Neither dead nor knocked down.
bool IsStanding(const VornActorBase& actor);

}  // namespace battle
