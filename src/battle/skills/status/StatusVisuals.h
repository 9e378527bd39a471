#pragma once

#include <cstdint>

#include "battle/skills/Pluggable.h"
#include "data/tables/SkillTables.h"

namespace battle {

class VornActorBase;

// What is seen and heard of statuses. The presentation plugs in; the battle server keeps this
// silent one.
class StatusVisuals : public Pluggable<StatusVisuals> {
 public:
  // Shows the effect now, or after the delay. Times are seconds.
  virtual void AddStatusEffect(int32_t /*tinkerUID*/, VornActorBase&,
                               const engine::Shared<data::Effect>&, float /*duration*/,
                               float /*delay*/) {}
  // Of a group, or of one key for potions and food. Visuals that have a time of their own go only
  // by force.
  virtual void RemoveStatusEffect(VornActorBase&, data::EffectGroup, data::EffectKey,
                                  bool /*isForceRemove*/) {}
  virtual void RemoveWaitingStatusEffect(int32_t /*tinkerUID*/, VornActorBase&) {}
  virtual void RemoveAllWaitingStatusEffect(VornActorBase&) {}
  // Before and after the actor's body is rebuilt.
  virtual void SetReturnWhenParentIsInactive(VornActorBase&, bool /*flag*/) {}
  virtual void ReAttachStatusParticle(VornActorBase&, bool /*flag*/) {}
  // Of all actors, when a match ends.
  virtual void Clear() {}
};

// Potions and food are shown by their key, side by side; all else by its group.
inline bool IsShownByKey(data::EffectGroup group) {
  return group == data::EffectGroup::Potion || group == data::EffectGroup::Food;
}

}  // namespace battle
