/*
 * Carries out skill commands directly on the local character's VornActorSkill. A use first
 * installs the callbacks that report freezes, failures, cooldowns and finished combo steps, and
 * only then starts the skill, so that a callback running during that call finds its handler.
 */
#include "battle/client/aiming/LocalSkillCommands.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/aiming/CombatControls.h"
#include "battle/client/replay/SkillReplay.h"
#include "battle/skills/casting/UseRecord.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle::client {

void LocalSkillCommands::UseSkill(const net::SkillCommandRequest& request) {
  const CharacterRef caster = LocalCharacter();
  VornActorSkill& skills = caster->ActorSkill();
  const SkillRows rows = skills.GetSkillDataFullEnhanceBySkillId(request.SkillId);
  if (!rows || caster->GetIsDead() || caster->GetIsIncapacitated()) return;
  Shared<net::ChargeRatio> chargeRatio;
  if (VornSkillManager::IsCharge(rows.Level)) {
    // The ratio is read while the skill is still charging, because the next call ends that state.
    chargeRatio = VornSkillManager::GetChargeRatio(*caster, *rows.Level);
    skills.CancelChargingSkill(request.SkillId);
  }

  const int sequence = request.Sequence;
  // Read before the use, so that the later callbacks describe the combo step that was cast, even
  // if the combo has moved on.
  const int comboIndex = skills.GetSkillCombo(sequence).ComboIndex;
  skills.OnSetButtonFreeze = [](uint8_t index, bool isFreeze) {
    CombatControls::Current().SetButtonFreeze(index, isFreeze);
  };
  // Sequence 3 is reported as index 2. The handler is copied into the lambda, which therefore
  // doesn't depend on this object.
  skills.OnUnSuccessUseSkill = [tell = OnUnsuccessful, sequence] { tell(sequence - 1); };
  skills.OnSetCooldown = [=] {
    SkillReplay::SpendCharge(*caster, DescribeUse(*caster, rows, sequence, comboIndex));
  };
  skills.OnSkillDone.Add(caster.Get(), [=] {
    caster->OnUpdateComboSequence(ComboStepFinished, sequence, comboIndex);
  });
  skills.UseSkill(FindActor(request.TargetId, request.TargetTypeId).Get(),
                  net::EquipmentSubType(request.EquipmentSubTypeId), request.SkillId,
                  rows.Level->Level, request.Direction->ToVector3(), chargeRatio);
}

void LocalSkillCommands::StartCharge(const net::SkillCommandRequest& request) {
  LocalCharacter()->ActorSkill().StartChargingSkill(request.SkillId);
}

void LocalSkillCommands::CancelCharge(const net::SkillCommandRequest& request) {
  LocalCharacter()->ActorSkill().CancelChargingSkill(request.SkillId);
}

}  // namespace battle::client
