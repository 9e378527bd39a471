#pragma once

#include <cstdint>

// The formulas of combat. They need no actors and draw no random numbers.
namespace battle {

inline constexpr float CriticalDamageMultiplier = 2;

// The numbers of one hit, with all bonuses included.
struct DamageTerms {
  float PhysicalAttack = 0;
  float MagicAttack = 0;
  float PhysicalDefence = 0;
  float MagicDefence = 0;
  float Penetration = 0;  // percentage of the defence that is ignored
  float EffectDamage = 0;
  int32_t TrueDamage = 0;
  int32_t HitCount = 1;
  bool IsCritical = false;
};

// The share of an attack that gets through: one half at a defence of 150.
float DefenceFactor(float defence, float penetration);
// Rounded up. Each hit does at least one point of damage.
int32_t FinalDamage(const DamageTerms& terms);
int32_t FinalHeal(float physicalAttack, float magicAttack, int32_t trueDamage, float effectAmount);
// The rate is in percent. Halves round away from zero.
int32_t FinalExperience(float exp, float experienceRate, float bonus);

}  // namespace battle
