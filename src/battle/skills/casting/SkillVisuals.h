#pragma once

#include <cstdint>

#include "battle/skills/Pluggable.h"
#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornActorBase;
class VornSkillObject;
struct SkillCast;

// One showing of a pooled particle effect. Ending it is harmless once the effect has ended by
// itself and serves somebody else.
struct ShownEffect {
  engine::Ref<engine::Component> Effect;
  uint32_t Use = 0;
};

// What is seen and heard of skills. The presentation plugs in; the battle server keeps this silent
// one.
class SkillVisuals : public Pluggable<SkillVisuals> {
 public:
  // Makes so many copies of every particle of the loaded skills ahead.
  virtual void ReserveEffects(int32_t /*amount*/) {}
  virtual void GetCastEffect(const SkillCast&, const engine::Vector3& /*endPosition*/) {}
  // The main particle, on one actor.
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

  // Seconds that the effect plays; 0 for none.
  virtual float DurationOf(const ShownEffect&) { return 0; }
  virtual void End(const ShownEffect&) {}
  // Leaves the effect at a place, where its last particles fade.
  virtual void FadeOut(const ShownEffect&, const engine::Vector3& /*position*/) {}
};

}  // namespace battle
