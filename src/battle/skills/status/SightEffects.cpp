/*
 * Hides the owner, uncovers hidden enemies around it, and shows chests to the player. Invisibility
 * lasts as long as one status of its key still counts, whereas revealing enemies happens once per
 * trigger.
 */
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {

void EffectKeyInvisibility(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const bool isInvisible = CheckEffectStack(effect, owner, isCompleted);
  // Sets it only on a change, so a second overlapping status does not start it again.
  if (isInvisible != owner.Dynamic().IsInvisibility) owner.SetInvisibility(isInvisible);
}

void EffectKeyRevealInvisibility(EffectTinker& effect, VornActorBase& owner, bool) {
  Scratch<ActorRef> enemies;
  ObjectManager::GetActorAround(
      enemies, &owner, owner.Position(), effect.RefSkillEffect->EffectValue,
      {.Type = data::TargetType::Enemies, .Status = data::TargetStatusDetectionType::Hiding});
  for (const ActorRef& enemy : enemies) {
    // Hiding and invisibility are separate states: cancelling the statuses ends the one, and
    // SetHiding clears the other.
    if (!enemy->Dynamic().IsHiding && !enemy->Dynamic().IsInvisibility) continue;
    enemy->ActorStatusEffect().CancelStatus(SkillOrItem, data::EffectGroup::Invisibility);
    enemy->SetHiding(false);
  }
}

void EffectKeyRevealChest(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  // Chests are revealed only for the character played on this device.
  if (!IsLocalCharacter(owner)) return;
  owner.ActorSkill().OnSkillRevealChest(!isCompleted, effect.RefSkillEffect->EffectValue);
}

}  // namespace battle
