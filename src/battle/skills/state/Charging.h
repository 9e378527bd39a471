#pragma once

#include <cstdint>
#include <vector>

#include "battle/skills/casting/SkillVisuals.h"

namespace battle {

struct SkillCharge {
  int32_t SkillId = 0;  // 0 while nothing is charged
  double StartTime = 0;
};

// The skill that an actor is charging by holding its button; one at a time.
class Charging {
 public:
  explicit Charging(VornActorBase& self) : m_Charger(self) {}

  // The charge starts to grow after this delay, in seconds.
  void StartChargingSkill(int32_t skillId, float delay = 0);
  // Ignored unless this skill is being charged.
  void CancelChargingSkill(int32_t skillId);
  void CancelChargingSkill();
  int32_t ChargingSkillId() const { return m_SkillCharge.SkillId; }
  // Seconds; 0 unless this skill is being charged.
  float GetChargingTime(int32_t skillId) const;
  // Ends the particles, and releases a caster that was held in place.
  void ClearChargingEffect();
  void ClearChargeParticleEffect();
  // Only releases the caster. If a push has started in the meantime, it continues.
  void ReleaseHold();

  std::vector<ShownEffect> ChargeParticleEffectList;

 protected:
  void ForgetCharge();

 private:
  VornActorBase& m_Charger;
  SkillCharge m_SkillCharge;
};

// Resets the timer by which the battle server detects idle players.
void ResetIdleTime(VornActorBase& actor);

}  // namespace battle
