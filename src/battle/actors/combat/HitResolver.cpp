/*
 * Carries a skill from its list of targets to changed hit points, statuses, tallies and
 * broadcasts. ApplySkill sends each active target through Harm or Heal, and both end in
 * PerformApplyDamage, the one place here that changes hit points. Harm first rolls for critical
 * and dodge, then may divide the damage among several receivers. The optional amount that comes
 * back decides whether the skill's statuses follow. Rules run only where AppliesRules holds, and
 * hit broadcasts and deaths are handled only on the server.
 */
#include "battle/actors/combat/HitResolver.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/HitRolls.h"
#include "battle/actors/combat/KillCredit.h"
#include "battle/actors/combat/Naming.h"
#include "battle/actors/combat/StatusRules.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "framework/camera/CameraShake.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

using data::TargetType;

// The part of a hit that changes hit points; before the drop, nothing does.
int32_t Effective(VornActorBase& target, const Hit& hit) {
  if (target.ActorStatistics().IsSpar) return 0;
  const int32_t hitPoint = target.Dynamic().HitPoint;
  // A heal can only fill what is missing, and damage can only take what is left. At 90 of 100
  // points, a heal of 25 counts as 10; at 30 points, damage of 100 counts as 30.
  const int32_t room = hit.IsHeal ? target.Static().HitPoint - hitPoint : hitPoint;
  // Hit points above the maximum would make the room negative, and std::clamp needs an upper bound
  // that is not below the lower one.
  return std::clamp(hit.Net, 0, std::max(room, 0));
}

void Tally(VornActorBase& target, const Hit& hit, int32_t amount) {
  if (!hit.Caster) return;
  DynamicStatistics& tallies = hit.Caster->Dynamic();
  if (hit.IsHeal) {
    tallies.HealDone += amount;
  } else if (target.IsMonster()) {
    tallies.PveDamage += amount;
  } else {
    tallies.PvpDamage += amount;
    target.Dynamic().DamageReceive += amount;
  }
}

}  // namespace

void HitResolver::ApplySkill(const SkillUse& use, std::span<const ActorRef> targetList) {
  if (!framework::AppliesRules()) return;
  const bool isHarmful =
      HasAny(use.Skill.TargetType, Combine(TargetType::Enemy, TargetType::Enemies));
  // Iterates over its own list, because a hit can trigger another skill while the loop runs and
  // the span only views the caller's storage.
  const Scratch<ActorRef> targets(targetList);
  // Goes from the last target to the first, and an empty caster ends the loop before the next
  // target.
  for (auto target = targets.rbegin(); target != targets.rend() && use.Caster; ++target) {
    if (!ObjectManager::IsObjectActive(*target)) continue;
    VornActorBase& actor = **target;
    const std::optional<int32_t> landed = isHarmful ? Harm(use, actor) : Heal(use, actor);
    // Checked after the hit, so a target that this very hit knocked down gets no statuses.
    if (!actor.GetIsIncapacitated()) ApplyStatuses(use, actor, landed);
    m_Support.CreditSkill(*use.Caster, actor, use.Skill, use.Level);
  }
}

std::optional<int32_t> HitResolver::Harm(const SkillUse& use, VornActorBase& target) {
  VornActorBase& caster = *use.Caster;
  // Rolled before the dodge, because a critical hit skips the target's dodge roll.
  const bool isCritical = RollCritical(caster, use.Skill.IsNormalAttack);
  if (CheckDodge(caster, target, isCritical, use.Skill, use.SkillObj)) {
    PerformSkillMissed(use.Caster, use.Skill.Id);
    return std::nullopt;
  }
  if (isCritical && IsLocalCharacter(caster))
    framework::CameraShake::I().ShakeOnce(0.3f, 7, Vector3(0.2f, 0.2f, 0.2f));
  // Returns 0 rather than none: the skill did land, so its statuses still apply, but nobody is
  // struck and no life is stolen.
  if (use.Skill.IsNoDamage) return 0;
  const int32_t damage = CalculateFinalDamage(caster, target, use.Level, isCritical);
  const bool hasLanded = ShareOut(target, {.Caster = use.Caster,
                                           .Net = damage,
                                           .IsCritical = isCritical,
                                           .SkillId = use.Skill.Id,
                                           .HitCount = use.Level.HitCount});
  // Based on the full damage, even when other receivers took some or all of it.
  StealLife(use, damage);
  return hasLanded ? std::optional(damage) : std::nullopt;
}

bool HitResolver::ShareOut(VornActorBase& target, const Hit& hit) {
  const auto shares = target.ActorStatusEffect().CheckDamageReceiver(hit.Net, hit.HitCount);
  // No shares means that nobody stands in, so the target takes the whole hit.
  if (shares.empty()) {
    Strike(target, hit);
    return true;
  }
  bool hasOwnShare = false;
  for (const DamageReceiverData& share : shares) {
    const ActorRef receiver = FindActor(share.ActorUID, share.ActorType);
    // The share of a receiver that cannot be found is dropped, not moved to the others.
    if (!receiver) continue;
    hasOwnShare |= receiver == &target;
    Hit part = hit;
    // Capped before the conversion, since a value beyond int32_t would make it undefined.
    part.Net = int32_t(std::min<double>(share.Value, INT32_MAX));
    part.HitCount = share.Hit;
    Strike(*receiver, part);
  }
  return hasOwnShare;
}

void HitResolver::Strike(VornActorBase& receiver, const Hit& hit) {
  // The triggered skill comes before the damage and may change the receiver. PerformApplyDamage
  // therefore checks again that it is active and has hit points.
  receiver.ActorSkill().ActorSkillAutoCast().TriggerSkill(data::SkillConditionType::ReceiveDamage,
                                                          hit.Caster.Get());
  PerformApplyDamage(&receiver, hit);
}

void HitResolver::StealLife(const SkillUse& use, int32_t damage) {
  const float lifeSteal = use.Caster->Static().LifeSteal;
  if (!use.Skill.IsNormalAttack || lifeSteal <= 0) return;
  // Life steal is a percentage, rounded down: 10 percent of 55 damage is 5.5 and heals 5. Results
  // below one point heal nothing.
  const float health = std::floor(lifeSteal * float(damage) / 100);
  if (health < 1) return;
  PerformApplyDamage(use.Caster, {.Caster = use.Caster,
                                  .Net = int32_t(std::min<double>(health, INT32_MAX)),
                                  .IsHeal = true,
                                  .SkillId = use.Skill.Id,
                                  .IsIgnoreImmune = true});
}

std::optional<int32_t> HitResolver::Heal(const SkillUse& use, VornActorBase& target) {
  const int32_t amount = CalculateFinalHeal(*use.Caster, target, use.Level);
  // Returns 0 instead of none, so that a skill without any healing can still give its statuses.
  if (amount < 1) return 0;
  if (target.GetIsIncapacitated()) return std::nullopt;
  m_Support.CreditHeal(*use.Caster, target, amount);
  PerformApplyDamage(&target, {.Caster = use.Caster,
                               .Net = amount,
                               .IsHeal = true,
                               .SkillId = use.Skill.Id,
                               .HitCount = use.Skill.HitCount});
  return amount;
}

void HitResolver::ApplyStatuses(const SkillUse& use, VornActorBase& target,
                                std::optional<int32_t> landed) {
  // Happens even after a miss; only the new statuses below depend on whether the skill landed.
  m_Statuses.CancelBy(target, data::EffectCancelType::Skill, use.Skill.Id);
  if (!landed || use.Level.SkillEffects.IsNoneOrEmpty()) return;
  m_Statuses.PerformApplyStatus({.Caster = use.Caster.Get(),
                                 .Target = &target,
                                 .DamageCaused = *landed,
                                 .TargetPosition = use.TargetPosition,
                                 .IsApplySelf = use.Caster == &target},
                                use.Level.SkillEffects);
}

void HitResolver::PerformApplyDamage(ActorRef target, Hit hit) {
  if (!framework::AppliesRules()) return;
  // A target at zero hit points takes no further hit, and no heal either.
  if (!ObjectManager::IsObjectActive(target) || target->Dynamic().HitPoint == 0) return;
  // A ward loses one point per hit, whatever the damage: 500 damage in 3 hits costs it 3.
  if (!hit.IsHeal && ObjectManager::IsWard(target)) hit.Net = hit.HitCount;
  const bool isImmune = !hit.IsIgnoreImmune &&
                        target->ActorStatusEffect().CheckImmunity(
                            hit.IsHeal ? EffectImmunityType::Heal : EffectImmunityType::Damage);
  // With zero the tallies do not grow, while the broadcast below still reports the immune hit.
  if (isImmune) hit.Net = 0;
  // The hit is counted first, so that the result of a match includes the last blow.
  Tally(*target, hit, Effective(*target, hit));
  if (!isImmune) {
    if (!hit.IsHeal) m_Statuses.CancelBy(*target, data::EffectCancelType::Hit);
    target->ApplyDamage(hit);
  }
  if (!framework::IsServer()) return;
  TellHit(*target, hit, isImmune);
  if (!target->GetIsDead()) return;
  // A hit without a caster falls back on the actor stored in the target's BeatDownActor.
  const ActorRef killer =
      hit.Caster ? Responsible(hit.Caster) : ActorRef(target->BeatDownActor.Get());
  m_Kills.PerformDead(target, killer, hit.DeadBy);
}

// Must run after ApplyDamage, because the hit points and the flags in the record describe the
// target after the hit. Damage is the full net amount, even if the target had fewer points left.
void HitResolver::TellHit(VornActorBase& target, const Hit& hit, bool isImmune) {
  net::HitBroadcast record;
  record.CasterType = TypeOrNobody(hit.Caster);
  record.CasterId = hit.Caster ? hit.Caster->UID() : 0;
  record.TargetType = uint8_t(target.ActorType());
  record.TargetId = target.UID();
  record.Damage = hit.Net;
  record.CurrentHp = target.Dynamic().HitPoint;
  record.MaxHp = target.Static().HitPoint;
  record.HitCount = uint8_t(hit.HitCount);
  record.SkillId = uint16_t(hit.SkillId);
  record.IsHeal = hit.IsHeal;
  record.IsCrit = hit.IsCritical;
  record.IsImmune = isImmune;
  record.IsIncapacitated = target.GetIsIncapacitated();
  record.IsDead = target.GetIsDead();
  m_Events.OnHit(&target, record);
}

// The server broadcasts the miss, a standalone game shows it on the caster directly, and a client
// does nothing here.
void HitResolver::PerformSkillMissed(ActorRef caster, int32_t skillId) {
  if (!ObjectManager::IsObjectActive(caster)) return;
  if (!framework::IsServer()) {
    if (framework::IsStandalone()) caster->ApplySkillMissed();
    return;
  }
  net::HitBroadcast record;
  // The record names the caster as its own target, since this function is not told who was missed.
  record.CasterType = record.TargetType = uint8_t(caster->ActorType());
  record.CasterId = record.TargetId = caster->UID();
  record.HitCount = 1;
  record.SkillId = uint16_t(skillId);
  record.IsMiss = true;
  m_Events.OnHit(caster, record);
}

}  // namespace battle
