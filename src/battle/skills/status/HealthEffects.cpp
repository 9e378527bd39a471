/*
 * Carries out the statuses that heal, hurt, rescue or kill. Hit points and instant death go
 * through the owner's combat system, while a rescue goes to the character that the status names as
 * its target. Only regeneration while moving is a lasting state that has to be switched off again.
 */
#include <algorithm>
#include <cmath>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {
namespace {

// The size without the sign, which the caller reads separately. A value of -0.4 becomes 1 and
// -37.8 becomes 37. The upper limit keeps the conversion within int32_t.
int32_t HitPointsOf(const EffectTinker& effect) {
  return int32_t(std::clamp(std::fabs(effect.Value), 1.0f, 1e9f));
}

}  // namespace

void EffectKeyHP(EffectTinker& effect, VornActorBase& owner, bool) {
  if (effect.ValueType == net::EffectValueType::Percent &&
      effect.RefSkillEffect->RefAttribute == data::RefAttribute::MaxHP) {
    // Worked out anew at each trigger, so a change of the owner's maximum counts: 5 percent of
    // 2000 is 100.
    effect.Value = effect.RefSkillEffect->EffectValue / 100 * float(owner.Static().MaxHitPoint);
  }
  // Has to come before HitPointsOf, which would turn 0 into 1.
  if (effect.Value == 0) return;  // a share of no damage
  using Cause = net::ZarnExtendedDeadByEnvironment;
  const bool isFromArea = effect.OriginType == net::EffectOriginType::Area;
  VornActorBase* caster = effect.Caster();
  // The sign of Value chooses between healing and damage. If the caster is gone, its summoner
  // takes its place, and that may be null too.
  owner.Combat().PerformApplyDamage(&owner,
                                    {.Caster = caster ? caster : effect.AssistCaster(),
                                     .Net = HitPointsOf(effect),
                                     .IsHeal = effect.Value > 0,
                                     .IsIgnoreImmune = true,
                                     .DeadBy = isFromArea ? Cause::AreaEffect : Cause::None});
}

void EffectKeyMoveRegeneration(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  owner.Dynamic().IsRegenOnMove = CheckEffectStack(effect, owner, isCompleted);
}

void EffectKeyResurrection(EffectTinker& effect, VornActorBase&, bool) {
  VornActorBase* target = effect.Target();
  const CharacterRef character = target ? target->AsCharacter() : nullptr;
  // Nothing happens if the target has left, is not a character or is already dead.
  if (character && !character->GetIsDead())
    character->ApplyRescue(effect.Caster(), HitPointsOf(effect));
}

void EffectKeyInstanceDeath(EffectTinker&, VornActorBase& owner, bool) {
  owner.Combat().PerformDead(&owner, nullptr);
}

}  // namespace battle
