#pragma once

#include <cstdint>

#include "battle/skills/Pluggable.h"
#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornActorBase;
class VornSkillObject;
struct SkillCast;

// One use of a pooled particle effect. Ending it is harmless, even if the effect has ended already
// and is in use elsewhere.
struct ShownEffect {
  engine::Ref<engine::Component> Effect;
  uint32_t Use = 0;
};

// The visible and audible side of skills. The presentation plugs in its implementation. The battle
// server uses this silent one.
class SkillVisuals : public Pluggable<SkillVisuals> {
 public:
  // Creates this many copies of every particle effect of the loaded skills in advance.
  virtual void ReserveEffects(int32_t /*amount*/) {}
  virtual void GetCastEffect(const SkillCast&, const engine::Vector3& /*endPosition*/) {}
  // Shows the main particle effect on one actor.
  virtual ShownEffect GetEffect(const SkillCast&, VornActorBase& /*on*/) { return {}; }
  virtual ShownEffect GetChargeEffect(VornActorBase& /*caster*/, const VornSkillObject&) {
    return {};
  }
  virtual void GetHitEffect(VornActorBase& /*target*/, VornActorBase* /*caster*/,
                            const VornSkillObject&) {}
  virtual void DoCameraShake(const VornSkillObject&, const engine::Vector3& /*targetPosition*/,
                             float /*skillRadius*/, VornActorBase* /*caster*/,
                             VornActorBase* /*target*/) {}

  // The particle follows the projectile's object.
  virtual ShownEffect ShowFlight(const SkillCast&, engine::Object& /*projectile*/,
                                 const engine::Vector3& /*targetPosition*/) {
    return {};
  }
  virtual void ShowDestination(const SkillCast&, const engine::Vector3& /*position*/,
                               const engine::Vector3& /*direction*/) {}

  // How many seconds the effect plays; 0 for none.
  virtual float DurationOf(const ShownEffect&) { return 0; }
  virtual void End(const ShownEffect&) {}
  // Detaches the effect and leaves it at a position, where its last particles fade out.
  virtual void FadeOut(const ShownEffect&, const engine::Vector3& /*position*/) {}
};

}  // namespace battle
