/*
 * Changes a skill's numbers through enhancements, in two ways. Enhancing merges the rows of one
 * skill into those of another, in place. EnhanceEffectEnhance copies a level and walks its effects
 * as a tree, where each effect must pass a chance roll before it changes the copy. The walk draws
 * from RuleDice, so the order of the effects influences the outcome under a given seed. It also
 * writes to the caster's skill state: the list of activated effects and, on request, a payment
 * that waits for OnSkillDone.
 */
#include "battle/skills/data/Enhancement.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/Belongings.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/inventory/InventoryData.h"

namespace battle {

using data::EffectKey;
using data::RefAttribute;
using data::SkillEffect;
using data::SkillLevel;

namespace {

void AddNumbers(SkillLevel& level, const SkillLevel& added) {
  for (const auto member :
       {&SkillLevel::CooldownTime, &SkillLevel::CastTime, &SkillLevel::DelayTime,
        &SkillLevel::AreaRadius, &SkillLevel::AreaDistance, &SkillLevel::AreaWidth,
        &SkillLevel::AreaHeight, &SkillLevel::BaseAttack, &SkillLevel::PhysicalAttackMultiplier,
        &SkillLevel::MagicAttackMultiplier, &SkillLevel::AttackSpeed}) {
    level.*member += added.*member;
  }
  for (const auto member :
       {&SkillLevel::PhysicalAttack, &SkillLevel::PhysicalDefence, &SkillLevel::MagicAttack,
        &SkillLevel::MagicDefence, &SkillLevel::TrueDamage, &SkillLevel::ProjectileCount,
        &SkillLevel::HitCount}) {
    level.*member += added.*member;
  }
  // Angles add up to a full circle at most: 300 and 90 give 360.
  level.AreaAngle = std::min(level.AreaAngle + added.AreaAngle, 360.0f);
}

void MergeEffects(const SkillEffectList& effects, const SkillEffectList& addedEffects) {
  // Maps the id of an added root effect to the id of the known one that absorbed it. It is filled
  // during the loop, so a parent must come before its children in the added list for them to be
  // redirected.
  std::map<int32_t, int32_t> mergedInto;  // so that child effects refer to the merged parent
  for (const Shared<SkillEffect>& added : addedEffects) {
    // Two effects count as the same if effect id, reference attribute and target agree. Their own
    // row ids may differ.
    const auto same = std::ranges::find_if(effects, [&](const Shared<SkillEffect>& known) {
      return known->EffectId == added->EffectId && known->RefAttribute == added->RefAttribute &&
             known->Target == added->Target;
    });
    if (same == effects.end()) {
      // The parent id may be rewritten below, so this is done on a copy and the added row keeps
      // its own.
      const auto copy = engine::New<SkillEffect>(*added);
      const auto parent = mergedInto.find(copy->ParentEffectId);
      if (copy->ParentEffectId != 0 && parent != mergedInto.end())
        copy->ParentEffectId = parent->second;
      effects.Add(copy);
      continue;
    }
    SkillEffect& known = **same;
    if (known.ParentEffectId == 0) mergedInto[added->Id] = known.Id;
    known.EffectValue += added->EffectValue;
    known.RefValue += added->RefValue;
    // Chances add up but stay within 0 to 1: 0.7 and 0.5 give 1.
    known.Chance = engine::Clamp01(known.Chance + added->Chance);
  }
}

bool CanAfford(const SkillEffect& effect, const net::InventoryData& inventory) {
  return effect.RefValue <= float(inventory.Currency);
}

// Registers the price of a Money effect instead of taking it at once. Nothing is registered away
// from the server, without an inventory, or if the caster cannot afford it at this moment.
void PayWhenDone(const SkillEffect& effect, VornActorBase& caster) {
  if (effect.RefAttribute != RefAttribute::Money || effect.RefValue <= 0) return;
  const Shared<net::InventoryData> inventory = InventoryOf(&caster);
  if (!framework::IsServer() || !inventory || !CanAfford(effect, *inventory)) return;
  // The callback captures the id and the cost by value, so it depends on neither the actor
  // reference nor the effect row. A cost of 12.7 is cut to 12.
  caster.ActorSkill().OnSkillDone.Add(
      &caster, [uid = caster.UID(), cost = int32_t(effect.RefValue)] { GiveMoney(uid, -cost); });
}

// Applies the enhancement and charge effects of a level to its numbers, parents before children.
struct EffectWalk {
  SkillLevel& Level;
  VornActorBase& Caster;
  bool ChargesCosts;

  // Visits the effects under one parent in list order and goes down into each before its next
  // sibling. Parent id 0 stands for the roots.
  void WalkChildrenOf(int32_t parentId) const {
    for (const Shared<SkillEffect>& skillEffect : Level.SkillEffects) {
      if (skillEffect->ParentEffectId != parentId) continue;
      // A failed roll also skips everything below this effect. The draw comes before the lookup,
      // so an effect without data still uses one up, and moving the draw would change the later
      // results of the same seed.
      if (RuleDice().NextFloat() > skillEffect->Chance) continue;
      const Shared<data::Effect> effect = VornSkillManager::EffectOf(*skillEffect);
      if (!effect) continue;
      Apply(*skillEffect, *effect);
      // Id 0 would start again at the roots, and an effect that is its own parent would visit
      // itself; either would recurse without end.
      if (skillEffect->Id != 0 && skillEffect->Id != parentId) WalkChildrenOf(skillEffect->Id);
    }
  }

  void Apply(const SkillEffect& skillEffect, const data::Effect& effect) const {
    if (effect.Type == data::EffectType::Enhance ||
        skillEffect.RefAttribute == RefAttribute::SkillEnhance) {
      Enhance(skillEffect, effect.Key);
    } else if (effect.Type == data::EffectType::Charge) {
      SetChargeCeiling(skillEffect, effect.Key);
    } else {
      // Other kinds of effects change no number and are not marked as activated, but
      // WalkChildrenOf still visits their children.
      return;
    }
    if (ChargesCosts) PayWhenDone(skillEffect, Caster);
    std::vector<int32_t>& activated = Caster.ActorSkill().ParentSkillEffectActivatedList;
    // Only root effects are recorded, and each id once, even if the level is calculated
    // repeatedly.
    if (skillEffect.ParentEffectId == 0 && std::ranges::count(activated, skillEffect.Id) == 0) {
      activated.push_back(skillEffect.Id);
    }
  }

  // For integers, the fraction of the amount is dropped.
  template <class Number>
  Number Grown(Number base, const SkillEffect& effect, float value) const {
    // A base of 50 with 15 percent gains 7.5, so an integer becomes 57. No target is passed, so a
    // share of an enemy's hit points adds 0.
    return base + Number(EffectValueCalculate(float(base), value, effect, &Caster, nullptr));
  }

  // With a positive reference value the count is random: values 1 and 3 call NextInt(1, 4).
  // Otherwise it is fixed and uses no draw.
  static float RollCount(const SkillEffect& effect) {
    const auto least = int32_t(effect.EffectValue);
    return float(effect.RefValue > 0 ? RuleDice().NextInt(least, int32_t(effect.RefValue) + 1)
                                     : least);
  }

  void Enhance(const SkillEffect& effect, EffectKey key) const {
    // Each effect builds on the number left by the previous one, so two bonuses of 10 percent turn
    // 100 into 110 and then 121.
    const auto grow = [&](auto& number) { number = Grown(number, effect, effect.EffectValue); };
    switch (key) {
      case EffectKey::PATK:
        return grow(Level.PhysicalAttack);
      case EffectKey::MATK:
        return grow(Level.MagicAttack);
      case EffectKey::Cooldown:
        return grow(Level.CooldownTime);
      case EffectKey::PATKMultiplier:
        return grow(Level.PhysicalAttackMultiplier);
      case EffectKey::MATKMultiplier:
        return grow(Level.MagicAttackMultiplier);
      case EffectKey::CastTime:
        return grow(Level.CastTime);
      case EffectKey::DelayTime:
        return grow(Level.DelayTime);
      case EffectKey::AttackRange:
        grow(Level.AreaDistance);
        return grow(Level.AreaHeight);
      case EffectKey::HitCount:
        Level.HitCount = Grown(Level.HitCount, effect, RollCount(effect));
        // The factor is the new total and not the increase: 1 hit plus 2 makes 3, and a multiplier
        // of 1.5 becomes 4.5.
        Level.PhysicalAttackMultiplier *= float(Level.HitCount);
        return;
      case EffectKey::ProjectileCount:
        Level.ProjectileCount = Grown(Level.ProjectileCount, effect, RollCount(effect));
        return;
      default:
        return;
    }
  }

  // Sets the value at full charge and leaves the base number alone: an attack of 100 with 50
  // percent gets a maximum of 150. The base is read at this point of the walk, so enhancements
  // applied earlier count and later ones do not.
  void SetChargeCeiling(const SkillEffect& effect, EffectKey key) const {
    const auto ceiling = [&](auto base) { return Grown(base, effect, effect.EffectValue); };
    if (key == EffectKey::PATK) {
      Level.PhysicalAttackMaxCharge = ceiling(Level.PhysicalAttack);
      Level.PhysicalAttackChargeDuration = effect.Duration;
    } else if (key == EffectKey::MATK) {
      Level.MagicAttackMaxCharge = ceiling(Level.MagicAttack);
      Level.MagicAttackMaxChargeDuration = effect.Duration;
    } else if (key == EffectKey::AttackRange) {
      Level.AreaDistanceMaxCharge = ceiling(Level.AreaDistance);
      Level.AreaHeightMaxCharge = ceiling(Level.AreaHeight);
      Level.AreaDistanceChargeDuration = effect.Duration;
    }
  }
};

float ShareOfHitPoints(float percent, const SkillEffect& effect, VornActorBase* caster,
                       VornActorBase* target) {
  using data::TargetType;
  // If the effect names both the caster and enemies, the caster's hit points are used.
  const VornActorBase* subject =
      HasAny(effect.Target, TargetType::Self)                                  ? caster
      : HasAny(effect.Target, Combine(TargetType::Enemy, TargetType::Enemies)) ? target
                                                                               : nullptr;
  if (percent <= 0 || subject == nullptr) return 0;
  const int32_t most = subject->Static().MaxHitPoint;
  const int32_t now = subject->Dynamic().HitPoint;
  // The last case is the loss of hit points: at 150 of 200, 10 percent gives 5.
  const int32_t hitPoints = effect.RefAttribute == RefAttribute::MaxHP       ? most
                            : effect.RefAttribute == RefAttribute::CurrentHP ? now
                                                                             : std::abs(most - now);
  return percent / 100 * float(hitPoints);
}

float ValueByBelongings(float value, const SkillEffect& effect, VornActorBase& caster) {
  const Shared<net::InventoryData> inventory = InventoryOf(&caster);
  if (!inventory) return 0;
  if (effect.RefAttribute == RefAttribute::ItemCount) return value * float(CountItems(caster));
  if (effect.RefAttribute == RefAttribute::MoneyCount) return value * float(inventory->Currency);
  // A Money effect keeps its full value if the caster can pay and is worth 0 otherwise. Nothing is
  // deducted here; PayWhenDone arranges that.
  return CanAfford(effect, *inventory) ? value : 0;
}

float BaseValue(float value, const SkillEffect& effect, VornActorBase* caster,
                VornActorBase* target) {
  switch (effect.RefAttribute) {
    case RefAttribute::MaxHP:
    case RefAttribute::CurrentHP:
    case RefAttribute::EveryHPLossFromMaxHP:
      return ShareOfHitPoints(value, effect, caster, target);
    case RefAttribute::ItemCount:
    case RefAttribute::Money:
    case RefAttribute::MoneyCount:
      return caster ? ValueByBelongings(value, effect, *caster) : 0;
    case RefAttribute::Invisibility:
      return caster && (caster->Dynamic().IsHiding || caster->Dynamic().IsInvisibility) ? value : 0;
    default:
      return value;
  }
}

}  // namespace

// Writes into the enhanced rows themselves, so everyone who shares them sees the change, and a
// second call adds the numbers again. Force skips the demand for a passive skill that can enhance
// this one.
void Enhancing(const SkillRows& enhanced, const SkillRows& enhancer, bool isForce) {
  if (!enhanced || !enhancer) return;
  const data::Skill& by = *enhancer.Skill;
  if (!isForce && !(by.Type == data::SkillType::Passive && by.CanEnhance(enhanced.Skill->Id)))
    return;
  enhanced.Skill->HitDelay += by.HitDelay;
  AddNumbers(*enhanced.Level, *enhancer.Level);
  if (enhancer.Level->SkillEffects) {
    MergeEffects(enhanced.Level->SkillEffects, enhancer.Level->SkillEffects.Clone());
  }
}

// The numbers of the given level stay as they are. Even without the callback, the walk uses up
// draws and may add to the caster's activated list, so an extra call is not free of effects.
Shared<SkillLevel> EnhanceEffectEnhance(const SkillLevel& level, VornActorBase& caster,
                                        bool addOnSkillDoneCallback) {
  const Shared<SkillLevel> copy = level.Copy();
  EffectWalk{*copy, caster, addOnSkillDoneCallback}.WalkChildrenOf(0);
  return copy;
}

float EffectValueCalculate(float mainStat, float effectValue, const SkillEffect& skillEffect,
                           VornActorBase* caster, VornActorBase* target) {
  // The attribute is resolved first and the percentage second. If a share of hit points yields 5,
  // a Percent effect on a main stat of 80 gives 4, and any other type gives 5.
  const float value = BaseValue(effectValue, skillEffect, caster, target);
  return skillEffect.EffectValueType == net::EffectValueType::Percent ? value * mainStat / 100
                                                                      : value;
}

}  // namespace battle
