/*
 * Makes the random decisions for a skill and gathers the numbers that the formulas need. Attack
 * values come from the skill level and the attacker's statistics, bonuses from both sides are
 * added, and the level's enhancing effects contribute a rolled sum. The critical result feeds into
 * the dodge check and the damage. Draws come from one shared generator, so adding, removing or
 * reordering a draw changes the rolls after it.
 */
#include "battle/actors/combat/HitRolls.h"

#include <optional>

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/Formulas.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {
namespace {

using data::EffectKey;

float RollPercent() {
  return RuleDice().NextFloat(0, 100);
}

// Returns only the extra amount, so callers add it to the base themselves.
float Bonus(VornActorBase& actor, EffectKey key, VornActorBase& other, float base) {
  return actor.ActorStatistics().CheckBonusStatistic(key, &other, base);
}

// The actor whose statistics are used for a hit.
VornActorBase& StrengthOf(VornActorBase& caster) {
  // With the flag set, the actor that answers for the caster lends its statistics.
  return caster.IsUseAssistActorStatistic ? *Responsible(&caster) : caster;
}

float PhysicalAttackOf(const VornActorBase& actor, const data::SkillLevel& level) {
  return level.PhysicalAttackMultiplier * actor.Static().PhysicalAttack +
         float(level.PhysicalAttack);
}

float MagicAttackOf(const VornActorBase& actor, const data::SkillLevel& level) {
  return level.MagicAttackMultiplier * actor.Static().MagicAttack + float(level.MagicAttack);
}

// Only Normal and Orbit projectiles of ranged skills count. Without a skill object the answer is
// false, so projectile immunity has no effect.
bool IsFlyingProjectile(const data::Skill& skill, const VornSkillObject* skillObj) {
  if (skill.RangeType != data::RangeType::Range || !skillObj) return false;
  const ProjectileType type = skillObj->Projectile.Type;
  return skillObj->Type == SkillObjectType::Projectile &&
         (type == ProjectileType::Normal || type == ProjectileType::Orbit);
}

// None if the effect does not enhance this hit.
std::optional<float> DoCalculateSkillEffectDamage(VornActorBase& caster, VornActorBase& target,
                                                  const data::SkillEffect& skillEffect) {
  // Drawn before the effect is looked up, so a missing row or an effect of another type uses up
  // one number as well.
  const float roll = RuleDice().NextFloat();
  const Shared<data::Effect> effect = VornSkillManager::GetEffectData(skillEffect.EffectId);
  if (!effect || roll > skillEffect.Chance || effect->Type != data::EffectType::Enhance) {
    return std::nullopt;
  }
  // Zero differs from none here: the effect took hold, so its children still get their turn, but
  // it adds no amount itself.
  if (effect->Key != EffectKey::HP) return 0;
  return EffectValueCalculate(100, skillEffect.EffectValue, skillEffect, &caster, &target);
}

}  // namespace

bool RollCritical(const VornActorBase& caster, bool isNormalAttack) {
  // The roll stands on the left of && so that it is drawn for other skills too. With the operands
  // swapped, they would skip it and shift the later draws.
  return RollPercent() < caster.Static().CriticalRate && isNormalAttack;
}

bool CheckDodge(VornActorBase& caster, VornActorBase& target, bool isCritical,
                const data::Skill& skillData, const VornSkillObject* skillObj) {
  if (IsFlyingProjectile(skillData, skillObj)) {
    // Any damage type other than Magical is tested against the physical immunity.
    const EffectImmunityType immunity = skillData.DamageType == data::DamageType::Magical
                                            ? EffectImmunityType::MagicalProjectile
                                            : EffectImmunityType::PhysicalProjectile;
    if (target.ActorStatusEffect().CheckImmunity(immunity)) return true;
  }
  // Here the short circuit is relied on: skills that are not normal attacks draw nothing for a
  // dodge.
  return skillData.IsNormalAttack && RollDodge(caster, target, isCritical);
}

bool RollDodge(VornActorBase& caster, VornActorBase& target, bool isCritical) {
  // HitRate is an offset from 100. At -20, rolls above 80 miss, critical or not; at 0 or more,
  // this test cannot fail the attack.
  if (RollPercent() > caster.Static().HitRate + 100) return true;
  if (isCritical) return false;
  const float roll = RollPercent();
  const float dodge = target.Static().Dodge;
  // With a dodge of 15 and a bonus of 5, rolls up to 20 avoid the hit.
  return roll <= dodge + Bonus(target, EffectKey::Dodge, caster, dodge);
}

int32_t CalculateFinalDamage(VornActorBase& caster, VornActorBase& target,
                             const data::SkillLevel& skillLevelData, bool isCritical) {
  VornActorBase& attacker = StrengthOf(caster);
  // Both bonuses are taken from the same base, so they add up and do not compound. A base of 200
  // with 20 from the attacker and 30 from the target gives 250.
  const auto attack = [&](float base, EffectKey dealt, EffectKey received) {
    const float own = base + Bonus(attacker, dealt, target, base);
    return own + Bonus(target, received, attacker, base);
  };
  const auto defence = [&](float base, EffectKey key) {
    return base + Bonus(target, key, caster, base);
  };
  return FinalDamage({
      .PhysicalAttack = attack(PhysicalAttackOf(attacker, skillLevelData), EffectKey::PATK,
                               EffectKey::PhysicalDamageReceived),
      .MagicAttack = attack(MagicAttackOf(attacker, skillLevelData), EffectKey::MATK,
                            EffectKey::MagicalDamageReceived),
      .PhysicalDefence = defence(target.Static().PhysicalDefence, EffectKey::PDEF),
      .MagicDefence = defence(target.Static().MagicDefence, EffectKey::MDEF),
      .Penetration = attacker.Static().Penetration,
      .EffectDamage = CalculateSkillEffectDamage(caster, target, skillLevelData),
      .TrueDamage = skillLevelData.TrueDamage,
      .HitCount = skillLevelData.HitCount,
      .IsCritical = isCritical,
  });
}

int32_t CalculateFinalHeal(VornActorBase& caster, VornActorBase& target,
                           const data::SkillLevel& skillLevelData) {
  // Unlike damage, healing takes the attack values without bonuses from either side.
  const VornActorBase& healer = StrengthOf(caster);
  return FinalHeal(PhysicalAttackOf(healer, skillLevelData), MagicAttackOf(healer, skillLevelData),
                   skillLevelData.TrueDamage,
                   CalculateSkillEffectDamage(caster, target, skillLevelData));
}

// Walks the flat effect list as a tree of two levels: effects without a parent first, each
// followed by its direct children. A parent worth 40 with one child worth 10 and another that
// fails its roll gives 50.
float CalculateSkillEffectDamage(VornActorBase& caster, VornActorBase& target,
                                 const data::SkillLevel& skillLevelData) {
  if (!skillLevelData.SkillEffects) return 0;
  float sum = 0;
  for (const Shared<data::SkillEffect>& parent : skillLevelData.SkillEffects) {
    if (parent->ParentEffectId != 0) continue;
    const std::optional<float> amount = DoCalculateSkillEffectDamage(caster, target, *parent);
    // A parent that does not take hold shuts out its children, which then draw no numbers either.
    if (!amount) continue;
    sum += *amount;
    for (const Shared<data::SkillEffect>& child : skillLevelData.SkillEffects) {
      // The test for 0 keeps effects without a parent from counting as children of an effect whose
      // Id is 0.
      if (child->ParentEffectId == 0 || child->ParentEffectId != parent->Id) continue;
      sum += DoCalculateSkillEffectDamage(caster, target, *child).value_or(0);
    }
  }
  return sum;
}

}  // namespace battle
