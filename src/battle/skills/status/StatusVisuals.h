#pragma once

#include <cstdint>

#include "battle/skills/Pluggable.h"
#include "data/tables/SkillTables.h"

namespace battle {

class VornActorBase;

// The visible and audible side of statuses. The presentation plugs in its implementation. The
// battle server uses this silent one.
class StatusVisuals : public Pluggable<StatusVisuals> {
 public:
  // Shows the effect after the delay. Times are in seconds.
  virtual void AddStatusEffect(int32_t /*tinkerUID*/, VornActorBase&,
                               const engine::Shared<data::Effect>&, float /*duration*/,
                               float /*delay*/) {}
  // Removes the visuals of a group or, for potions and food, of one key. Visuals with a duration of
  // their own are removed only by force.
  virtual void RemoveStatusEffect(VornActorBase&, data::EffectGroup, data::EffectKey,
                                  bool /*isForceRemove*/) {}
  virtual void RemoveWaitingStatusEffect(int32_t /*tinkerUID*/, VornActorBase&) {}
  virtual void RemoveAllWaitingStatusEffect(VornActorBase&) {}
  // Call it before and after the actor's body is rebuilt.
  virtual void SetReturnWhenParentIsInactive(VornActorBase&, bool /*flag*/) {}
  virtual void ReAttachStatusParticle(VornActorBase&, bool /*flag*/) {}
  // Removes the visuals of all actors when a match ends.
  virtual void Clear() {}
};

// The visuals of potions and food are kept by key, so several can show at once. All others are kept
// by group.
inline bool IsShownByKey(data::EffectGroup group) {
  return group == data::EffectGroup::Potion || group == data::EffectGroup::Food;
}

}  // namespace battle
