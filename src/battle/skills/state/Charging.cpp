/*
 * Keeps track of the one skill that an actor charges. Starting stores its id and the time from
 * which the charge counts; cancelling clears both, ends the particles and frees the actor.
 */
#include "battle/skills/state/Charging.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"

namespace battle {

void ResetIdleTime(VornActorBase& actor) {
  const CharacterRef character = actor.AsCharacter();
  if (character && character->UserDetail) character->UserDetail->IdleTime = 0;
}

void Charging::StartChargingSkill(int32_t skillId, float delay) {
  ResetIdleTime(m_Charger);
  m_SkillCharge = {skillId, engine::Time::Now() + delay};
}

void Charging::CancelChargingSkill(int32_t skillId) {
  if (skillId == m_SkillCharge.SkillId) CancelChargingSkill();
}

void Charging::CancelChargingSkill() {
  m_SkillCharge = {};
  ClearChargingEffect();
}

float Charging::GetChargingTime(int32_t skillId) const {
  const bool isCharging = skillId != 0 && skillId == m_SkillCharge.SkillId;
  // With a delay of 0.5, the charge is 0 during the delay and 1.5 two seconds after the start.
  return isCharging ? std::max(float(engine::Time::Now() - m_SkillCharge.StartTime), 0.0F) : 0;
}

void Charging::ClearChargingEffect() {
  ClearChargeParticleEffect();
  // An actor that can move is not held, so it needs neither release nor the end of the animation
  // loop.
  if (m_Charger.IsMoveable()) return;
  ReleaseHold();
  m_Charger.AC->SetTrigger(data::AnimationType::LoopEnd);
}

void Charging::ReleaseHold() {
  if (!m_Charger.IsPushing()) m_Charger.SetMoveable(true);
}

void Charging::ClearChargeParticleEffect() {
  for (const ShownEffect& effect : ChargeParticleEffectList) SkillVisuals::Current().End(effect);
  ChargeParticleEffectList.clear();
}

// Unlike CancelChargingSkill, this leaves movement and animation as they are.
void Charging::ForgetCharge() {
  m_SkillCharge = {};
  ClearChargeParticleEffect();
}

}  // namespace battle
