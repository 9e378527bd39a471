#include "battle/client/aiming/SkillButtons.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/aiming/CombatControls.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle::client {
namespace {

// The local player's or the watched character, if it has this id.
CharacterRef Followed(int32_t actorId) {
  const CharacterRef character = LocalCharacter();
  return character && character->UID() == actorId ? character : nullptr;
}

void UpdateFromDataUseSkill(int32_t actorId,
                            engine::List<Shared<net::CurrentDataUseSkill>> useSkills) {
  const CharacterRef character = Followed(actorId);
  if (!character) return;
  if (!useSkills) {
    useSkills = character->UserDetail->CurrentDataUseSkillList = decltype(useSkills)::New();
    character->ActorSkill().GetCurrentDataUseSkill(useSkills);
  }
  CombatControls& buttons = CombatControls::Current();
  for (const Shared<net::CurrentDataUseSkill>& use : useSkills) {
    const int index = use->Sequence - 1;
    buttons.SetSkillButton(use->Sequence, use->CurrentComboSequence,
                           CombatSystem::I().IsZeroCooldown, use->CurrentMaxCooldown);
    buttons.SetButtonStack(index, use->CurrentMaxAmmo, false);
    buttons.OnUpdateButtonComboDuration(index, use->CurrentComboDuration);
    buttons.OnUpdateButtonCurrentAmmo(index, use->CurrentAmmo);
    buttons.OnUpdateButtonCurrentCooldown(index, use->CurrentCooldown);
  }
}

void UpdateSkillCooldown(ActorRef actor, int32_t skillId, float cooldownTime) {
  if (!actor || !IsLocalCharacter(*actor)) return;
  CombatControls::Current().OnUpdateButtonMaxCooldown(skillId, cooldownTime);
}

void UpdateChargeGauge(int32_t actorId, bool isShow, float value) {
  if (Followed(actorId)) ChargeGauge::Current().UpdateChargeGauge(isShow, value);
}

void ResetAllSkillButton(int32_t actorId) {
  if (IsObserving() || !Followed(actorId)) return;
  CombatControls::Current().ResetAllSkillComboButton(CombatSystem::I().IsZeroCooldown,
                                                     data::ButtonActivationType::None);
}

}  // namespace

void ConnectSkillButtons(PlayerCombat& combat) {
  combat.UpdateCombatControllerFromDataUseSkill = UpdateFromDataUseSkill;
  combat.UpdateCombatControllerSkillCooldown = UpdateSkillCooldown;
  combat.UpdateChargeGauge = UpdateChargeGauge;
  combat.ResetAllSkillButton = ResetAllSkillButton;
}

}  // namespace battle::client
