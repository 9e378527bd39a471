#pragma once

#include <cstdint>
#include <vector>

#include "battle/skills/casting/SkillVisuals.h"

namespace battle {

struct SkillCharge {
  int32_t SkillId = 0;  // 0 while nothing is charged
  double StartTime = 0;
};

// The one skill whose button an actor is holding.
class Charging {
 public:
  explicit Charging(VornActorBase& self) : m_Charger(self) {}

  // The charge begins to grow after so many seconds.
  void StartChargingSkill(int32_t skillId, float delay = 0);
  // Ignored unless it is this skill that charges.
  void CancelChargingSkill(int32_t skillId);
  void CancelChargingSkill();
  int32_t ChargingSkillId() const { return m_SkillCharge.SkillId; }
  // Seconds; 0 unless it is this skill that charges.
  float GetChargingTime(int32_t skillId) const;
  // Ends the particles and lets a caster go that was held in place.
  void ClearChargingEffect();
  void ClearChargeParticleEffect();
  // Only lets the caster go. A push that has taken over meanwhile runs on.
  void ReleaseHold();

  std::vector<ShownEffect> ChargeParticleEffectList;

 protected:
  void ForgetCharge();

 private:
  VornActorBase& m_Charger;
  SkillCharge m_SkillCharge;
};

// Tells the idle check of the battle server that a player has done something.
void ResetIdleTime(VornActorBase& actor);

}  // namespace battle
