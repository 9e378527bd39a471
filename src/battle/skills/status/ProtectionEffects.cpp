/*
 * Carries out the statuses that protect their owner or clear others from it. Immunities and damage
 * receivers are recorded by row or by caster, so several statuses can share one record, and their
 * final call first looks for a successor. Untargetability is recorded by UId, so each status
 * simply removes its own entry. Cancelling acts at once and leaves nothing to undo.
 */
#include "battle/actors/VornActorBase.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {

using data::EffectKey;
using data::RefAttribute;

namespace {

// When equipment changes, a passive skill is cancelled and applied again. The old status then ends
// after the new one has started, and must not undo it.
template <class IsSame>
bool HasSuccessor(const EffectTinker& ended, VornActorBase& owner, IsSame isSame) {
  // The test does not exclude the ended status itself. IsRunning is already false for it, since
  // End sets IsCompleted before the final call.
  return owner.ActorStatusEffect().HasStatus([&](const EffectTinker& other) {
    return other.RefEffect->Key == ended.RefEffect->Key && isSame(other);
  });
}

}  // namespace

void EffectKeyImmunity(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const data::SkillEffect& row = *effect.RefSkillEffect;
  const auto type = Namesake<EffectImmunityType>(row.RefAttribute);
  // A row whose attribute has no immunity of the same name does nothing, at the start as well as
  // at the end.
  if (type == EffectImmunityType::None) return;
  if (!isCompleted) return owner.ActorStatusEffect().AddImmunity(type, row);
  // Has to match how Immunities identifies a source. If row 12 is applied again, both statuses
  // share one entry, and the end of the old one must leave it in place.
  const auto isSame = [&](const EffectTinker& other) { return other.RefSkillEffect->Id == row.Id; };
  if (!HasSuccessor(effect, owner, isSame)) owner.ActorStatusEffect().RemoveImmunity(type, row);
}

void EffectKeyDamageReciever(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  if (effect.CasterId == -1) return;
  VornActorStatusEffect& statuses = owner.ActorStatusEffect();
  if (!isCompleted) {
    // Passes on the row's value and not effect.Value, which WorkOutValue may already have turned
    // into an amount. A share of 30 percent thus stays 30, with ValueType to say what it means.
    return statuses.AddDamageReceiver(effect.CasterId, effect.CasterType, effect.ValueType,
                                      effect.RefSkillEffect->EffectValue);
  }
  // Receivers are removed by id and type, so any status of this key from the same caster still
  // needs the entry.
  const auto isSame = [&](const EffectTinker& other) {
    return other.CasterId == effect.CasterId && other.CasterType == effect.CasterType;
  };
  if (!HasSuccessor(effect, owner, isSame))
    statuses.RemoveDamageReceiver(effect.CasterId, effect.CasterType);
}

void EffectKeyUntargetable(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  VornActorStatistics& statistics = owner.ActorStatistics();
  if (!isCompleted) return statistics.AddUnTarget(effect.UId, effect.RefSkillEffect->RefAttribute);
  statistics.RemoveUnTarget(effect.UId);
  // The owner gets up only when no other status keeps it untargetable, so the count has to be read
  // after the removal.
  if (effect.RefEffect->Group == data::EffectGroup::FeignDeath &&
      statistics.GetUnTargetCount() == 0) {
    owner.AC->SetTrigger(data::AnimationType::Resurrection);
  }
}

void EffectKeyCancelStatus(EffectTinker& effect, VornActorBase& owner, bool) {
  VornActorStatusEffect& statuses = owner.ActorStatusEffect();
  const RefAttribute attribute = effect.RefSkillEffect->RefAttribute;
  if (attribute == RefAttribute::Immovable) {
    // Immovable stands for these three keys and not for a group. Immunities::ResistanceTo uses the
    // same three, so change both together.
    for (const EffectKey key : {EffectKey::Drag, EffectKey::Knockback, EffectKey::Distance}) {
      statuses.CancelStatus(SkillOrItem, key);
    }
  } else if (attribute == RefAttribute::Buff || attribute == RefAttribute::Debuff) {
    statuses.CancelStatus(SkillOrItem, Namesake<data::EffectType>(attribute));
  } else if (const auto group = Namesake<data::EffectGroup>(attribute);
             group != data::EffectGroup::None) {
    statuses.CancelStatus(SkillOrItem, group);
  }
}

}  // namespace battle
