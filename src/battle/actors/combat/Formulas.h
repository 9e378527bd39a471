#pragma once

#include <cstdint>

// The arithmetic of fights, free of actors and dice.
namespace battle {

inline constexpr float CriticalDamageMultiplier = 2;

// One hit's numbers, with all bonuses counted in.
struct DamageTerms {
  float PhysicalAttack = 0;
  float MagicAttack = 0;
  float PhysicalDefence = 0;
  float MagicDefence = 0;
  float Penetration = 0;  // percent of the defence that is ignored
  float EffectDamage = 0;
  int32_t TrueDamage = 0;
  int32_t HitCount = 1;
  bool IsCritical = false;
};

// The share of an attack that gets through: a half at a defence of 150.
float DefenceFactor(float defence, float penetration);
// Rounded up, and at least one for each hit.
int32_t FinalDamage(const DamageTerms& terms);
int32_t FinalHeal(float physicalAttack, float magicAttack, int32_t trueDamage, float effectAmount);
// The rate is in percent. Halves round away from zero.
int32_t FinalExperience(float exp, float experienceRate, float bonus);

}  // namespace battle
