/*
 * Passes updates about an actor's skills to the current buttons and charge gauge. Each handler
 * first checks through Followed that the actor is the one whom this client plays or watches, so
 * updates about others change nothing on the screen.
 */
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
  // Without a list, a new one is stored in the user detail and the character's own skills supply
  // the entries.
  if (!useSkills) {
    useSkills = character->UserDetail->CurrentDataUseSkillList = decltype(useSkills)::New();
    character->ActorSkill().GetCurrentDataUseSkill(useSkills);
  }
  CombatControls& buttons = CombatControls::Current();
  for (const Shared<net::CurrentDataUseSkill>& use : useSkills) {
    buttons.SetSkillButton(use->Sequence, use->CurrentComboSequence);
    // Durations go by index and buttons by sequence, so sequence 2 updates index 1 here.
    buttons.OnUpdateButtonComboDuration(use->Sequence - 1, use->CurrentComboDuration);
  }
}

void UpdateChargeGauge(int32_t actorId, bool isShow, float value) {
  if (Followed(actorId)) ChargeGauge::Current().UpdateChargeGauge(isShow, value);
}

void ResetAllSkillButton(int32_t actorId) {
  // While observing, the buttons are left as they are, even for the watched character.
  if (IsObserving() || !Followed(actorId)) return;
  CombatControls::Current().ResetAllSkillComboButton(data::ButtonActivationType::None);
}

}  // namespace

void ConnectSkillButtons(PlayerCombat& combat) {
  combat.UpdateCombatControllerFromDataUseSkill = UpdateFromDataUseSkill;
  combat.UpdateChargeGauge = UpdateChargeGauge;
  combat.ResetAllSkillButton = ResetAllSkillButton;
}

}  // namespace battle::client
