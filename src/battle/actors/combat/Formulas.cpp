/*
 * Turns the numbers of a hit, a heal or an experience gain into whole points, computing in
 * floating point and limiting the result to the range of int32_t at the end.
 */
#include "battle/actors/combat/Formulas.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float HalvingDefence = 150;

// Limits the value, because extreme rows could overflow the conversion.
int32_t Saturated(double whole) {
  // NaN would pass through the clamp, and converting it to an integer is undefined.
  return std::isnan(whole) ? 0 : int32_t(std::clamp<double>(whole, INT32_MIN, INT32_MAX));
}

}  // namespace

float DefenceFactor(float defence, float penetration) {
  // Defence 300 with penetration 50 leaves 150, so the factor is 150 / 300 = 0.5. The lower limit
  // of 1 prevents a division by zero or a negative factor when the defence is far below zero.
  return HalvingDefence / std::max(defence - defence * (penetration / 100) + HalvingDefence, 1.0f);
}

int32_t FinalDamage(const DamageTerms& terms) {
  const float factor = terms.IsCritical ? CriticalDamageMultiplier : 1;
  const float physical =
      terms.PhysicalAttack * factor * DefenceFactor(terms.PhysicalDefence, terms.Penetration);
  const float magic =
      terms.MagicAttack * factor * DefenceFactor(terms.MagicDefence, terms.Penetration);
  const float damage = terms.EffectDamage + (physical + magic + float(terms.TrueDamage));
  return Saturated(std::ceil(std::max(damage, float(terms.HitCount))));
}

int32_t FinalHeal(float physicalAttack, float magicAttack, int32_t trueDamage, float effectAmount) {
  const float attack = std::max(physicalAttack, 0.0f) + std::max(magicAttack, 0.0f);
  return Saturated(std::ceil(effectAmount + (attack + float(trueDamage))));
}

int32_t FinalExperience(float exp, float experienceRate, float bonus) {
  // A rate of 20 turns 50 into 60, and a bonus of 5 makes it 65.
  return Saturated(std::round(double(bonus + (experienceRate + 100) / 100 * exp)));
}

}  // namespace battle
