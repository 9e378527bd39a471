/*
 * Folds the value of one status into the modifier field that belongs to its key. Calls accumulate,
 * so the caller has to start from fresh modifiers and call once for each status. For many
 * statistics the value type chooses between the multiplier and the added value. Several rates have
 * one field that takes the value whatever its type, and a key without a case changes nothing.
 */
#include "battle/actors/statistics/StatusModifiers.h"

#include <cmath>

#include "engine/math/Mathf.h"

namespace battle {

void ApplyEffect(data::EffectKey key, net::EffectValueType valueType, float value,
                 StatisticsModifier& modifier, StatisticsModifier& weaponModifier) {
  const bool isPercent = valueType == net::EffectValueType::Percent;
  // A value of 20 gives 1.2 and -30 gives 0.7; together they make 0.84. A value of -100 gives 0
  // and cancels the multiplier, whatever else is applied.
  const float factor = (value + 100) / 100;
  const auto scale = [&](float& multiplier, float& flat) {
    isPercent ? multiplier *= factor : flat += value;
  };
  StatisticsModifier& m = modifier;
  using enum data::EffectKey;
  // clang-format off
  switch (key) {
    case PATK:         scale(m.PhysicalAttackMultiplier, m.PhysicalAttackValue); break;
    case MATK:         scale(m.MagicalAttackMultiplier, m.MagicalAttackValue); break;
    case PDEF:         scale(m.PhysicalDefenceMultiplier, m.PhysicalDefenceValue); break;
    case MDEF:         scale(m.MagicalDefenceMultiplier, m.MagicalDefenceValue); break;
    case MSPD:         scale(m.MovementSpeedMultiplier, m.MovementSpeedValue); break;
    case ASPD:         scale(m.AttackSpeedMultiplier, m.AttackSpeedValue); break;
    case HPRegen:      scale(m.HitPointRegenerationMultiplier, m.HitPointRegenerationValue); break;
    case CritRate:     scale(m.CriticalRateMultiplier, m.CriticalRateValue); break;
    case Dodge:        scale(m.DodgeMultiplier, m.DodgeValue); break;
    case AttackRange:  scale(m.AttackRangeMultiplier, m.AttackRangeValue); break;
    case InCurrency:   scale(m.InCurrencyMultiplier, m.InCurrencyValue); break;
    case Penetration:  scale(m.PenetrationMultiplier, m.PenetrationValue); break;
    // Cooldown percentages are added instead of multiplied, so 10 and 20 make 30.
    case Cooldown:     (isPercent ? m.CooldownPercentage : m.CooldownValue) += value; break;
    case EXP:          m.ExperienceRateValue += value; break;
    case DropRate:     m.DropRateValue += value; break;
    case DropMultiple: m.DropMultiplyValue += value; break;
    case Overcharge:   m.OverchargeValue += value; break;
    case Discount:     m.DiscountValue += value; break;
    case HitRate:      m.HitRateValue += value; break;
    // Blindness is a negative hit rate: a value of 30 lowers the rate by 30.
    case Blind:        m.HitRateValue -= value; break;
      // clang-format on
    case MaxHp:
      if (isPercent) {
        m.HitPointMultiplier *= factor;
      } else {
        // Each status is rounded by itself, because the field holds whole hit points.
        m.HitPointValue += int32_t(engine::RoundHalfEven(value));
      }
      break;
    case ItemMaxStack:
      m.ItemMaxStackValue = isPercent ? int32_t(std::floor(factor * float(m.ItemMaxStackValue)))
                                      : m.ItemMaxStackValue + int32_t(value);
      break;
    case EquipmentMagicalAttack:
      // This modifier reaches the weapon's own block only. With 80 magical attack on the weapon,
      // 50 percent add 40, however much the other equipment gives.
      scale(weaponModifier.MagicalAttackMultiplier, weaponModifier.MagicalAttackValue);
      break;
    default:
      break;
  }
}

}  // namespace battle
