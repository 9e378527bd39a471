/*
 * Applies and lifts the effects that take control from an actor. Each handler runs when its effect
 * applies and again when it completes, sets the matching flag in the dynamic data, and then brings
 * animation, listeners or target in line with it. Stun, silence and provocation also interrupt the
 * running skill.
 */
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

void EffectKeyStun(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  // The flag follows CheckEffectStack and not isCompleted, so the end of one effect does not by
  // itself free the actor.
  const bool isStunned = owner.Dynamic().IsStun = CheckEffectStack(effect, owner, isCompleted);
  if (!isCompleted) {
    InterruptSkill(owner);
    owner.SetMoveAnimation(false);
  }
  const data::EffectGroup group = effect.RefEffect->Group;
  if (!isStunned) {
    // Normal speed returns only once the stun flag is off, whichever group the ending effect
    // belongs to.
    owner.AC->SetAnimationSpeed(1);
  } else if (group == data::EffectGroup::Freeze || group == data::EffectGroup::Petrify) {
    owner.AC->SetAnimationSpeed(0);
  }
}

void EffectKeySilence(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const bool isSilenced = owner.Dynamic().IsSilence = CheckEffectStack(effect, owner, isCompleted);
  owner.OnSilence(&owner, isSilenced);
  if (!isCompleted) InterruptSkill(owner);
}

void EffectKeyBlind(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  owner.Dynamic().IsBlind = CheckEffectStack(effect, owner, isCompleted);
  owner.OnBlind(&owner, owner.Dynamic().IsBlind);
}

void EffectKeyProvoke(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const bool isByCaster = effect.RefSkillEffect->RefAttribute == data::RefAttribute::Caster;
  VornActorBase* source = isByCaster ? effect.Caster() : effect.Target();
  const bool hasSource = source && !source->GetIsDead();
  // With its source dead or gone, a provocation has no purpose, so the side that applies the rules
  // cancels it.
  if (!hasSource && framework::AppliesRules()) {
    owner.Combat().TellCancelled(
        owner, owner.ActorStatusEffect().CancelStatus(SkillOrItem, data::EffectKey::Provoke));
  }

  const bool isProvoked = owner.Dynamic().IsProvoked = hasSource && !isCompleted;
  if (isProvoked) InterruptSkill(owner);
  if (const MonsterRef monster = owner.AsMonster()) {
    if (isProvoked) monster->SetTarget(source->UID(), source->Kind(), false);
    // Monsters stop here: when the provocation ends, they keep their current target.
    return;
  }
  // Clears the target in both cases, so a character comes out of a provocation without one.
  owner.ResetTarget();
  if (isProvoked) {
    owner.TargetUID = source->UID();
    owner.TargetActorType = source->Kind();
  }
  if (IsLocalCharacter(owner)) owner.ActorSkill().OnSetAllButtonDisable(isProvoked);
  if (framework::AppliesRules()) owner.OnProvoke(source, isProvoked);
}

}  // namespace battle
