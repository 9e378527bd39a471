/*
 * Applies effects that give an actor charges, shift its cooldowns or change its statistics. The
 * first two act at once on the actor's skills and ignore whether the effect is completed. A
 * statistic bonus lasts instead: it is stored under the id of the effect and its key, and the
 * completing call removes it by the same pair.
 */
#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {

using data::RefAttribute;

void EffectKeyReload(EffectTinker& effect, VornActorBase& owner, bool) {
  const auto skillId = int32_t(effect.RefSkillEffect->RefValue);
  // The conversion drops the fraction, so a value of 2.9 adds 2 charges. The listeners get the
  // same added amount, not the new total.
  owner.ActorSkill().UpdateSkillAmmo(skillId, int32_t(effect.Value));
  owner.ActorSkill().OnSetSkillStack(skillId, int32_t(effect.Value), true);
}

void EffectKeySkillCooldown(EffectTinker& effect, VornActorBase& owner, bool) {
  VornActorSkill& skills = owner.ActorSkill();
  const auto skillId = int32_t(effect.RefSkillEffect->RefValue);
  const float seconds = effect.RefSkillEffect->EffectValue;
  // A skill id of 0 addresses all skills of the owner.
  if (skillId == 0) {
    skills.UpdateAllCurrentSkillCooldown(seconds);
  } else {
    skills.UpdateCurrentSkillCooldown(skillId, seconds);
  }
}

void EffectKeyBonusStatistic(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const data::SkillEffect& row = *effect.RefSkillEffect;
  const data::EffectKey key = effect.RefEffect->Key;
  // Without a condition, the amount is part of the statistics, except for keys that only matter in
  // a hit.
  const bool countsInHit = key == data::EffectKey::PhysicalDamageReceived ||
                           key == data::EffectKey::MagicalDamageReceived;
  if (row.RefAttribute == RefAttribute::None && !countsInHit) return;
  if (row.RefAttribute == RefAttribute::SkillStack) {
    const VornActorBase* target = effect.Target();
    // A stack bonus depends on a living target. Without one, the effect is marked to end and the
    // branch below removes the bonus in the same call.
    if (target == nullptr || target->GetIsDead()) effect.ForceEnd = true;
  }
  if (isCompleted || effect.ForceEnd)
    return owner.ActorStatistics().RemoveBonusStatistic(effect.UId, key);
  owner.ActorStatistics().AddBonusStatistic({.EffectTinkerId = effect.UId,
                                             .SkillEffectId = row.Id,
                                             .RefAttribute = row.RefAttribute,
                                             .EffectKey = key,
                                             .ValueType = effect.ValueType,
                                             .Value = effect.Value,
                                             .RefValue = row.RefValue,
                                             .RefreshTime = row.RefreshTime,
                                             .Chance = row.Chance});
  // The bonus stays in place by itself, so the effect need not trigger again to keep it.
  effect.Interval = effect.NextTrigger = -1;
  effect.IsApplyOnce = true;
  // Other conditions are checked in each frame. A new stack is only noticed here.
  if (row.RefAttribute == RefAttribute::SkillStack) owner.ActorStatistics().CalculateStatistics();
}

}  // namespace battle
