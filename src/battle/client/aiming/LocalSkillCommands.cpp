#include "battle/client/aiming/LocalSkillCommands.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle::client {
namespace {

constexpr uint8_t ComboStepUsed = 0;
constexpr uint8_t ComboStepDone = 1;

// The use counts: its button and the skill's record start their cooldown.
void Spend(VornActorCharacter& caster, const SkillRows& rows, int sequence, int comboIndex) {
  CombatSystem& combat = caster.Combat();
  VornActorSkill& skills = caster.ActorSkill();
  const data::Skill& skill = *rows.Skill;
  const float cooldown =
      skills.CalculateSkillCooldown(rows.Level->CooldownTime, skill.IsNormalAttack);
  const float added = caster.ActorStatistics().CheckBonusStatistic(
      data::EffectKey::Cooldown, data::RefAttribute::AfterUseSkill, cooldown);
  combat.UpdateCombatControllerAfterUseSkill(sequence, comboIndex, skill.Id, cooldown,
                                             rows.Level->IntervalCooldownTime);
  skills.SpendOnUse(sequence, skill.Id, cooldown, added);
  skills.OnSetCooldown.Take()();
  if (added != 0 && combat.LayerCombatController) {
    combat.LayerCombatController->OnAddButtonCurrentCooldown(sequence - 1, added);
  }
  if (skill.IsNormalAttack && rows.Level->Charge > 1) {
    caster.OnUpdateActorBulletBar(skills.GetLastCurrentAmmo(skill.Id),
                                  skills.GetCurrentCooldown(skill.Id), cooldown, added);
  }
  caster.OnUpdateComboSequence(ComboStepUsed, sequence, comboIndex);
}

}  // namespace

void LocalSkillCommands::UseSkill(const net::SkillCommandRequest& request) {
  const CharacterRef caster = LocalCharacter();
  VornActorSkill& skills = caster->ActorSkill();
  const SkillRows rows = skills.GetSkillDataFullEnhanceBySkillId(request.SkillId);
  if (!rows || caster->GetIsDead() || caster->GetIsIncapacitated()) return;
  Shared<net::ChargeRatio> chargeRatio;
  if (VornSkillManager::IsCharge(rows.Level)) {
    chargeRatio = VornSkillManager::GetChargeRatio(*caster, *rows.Level);
    skills.CancelChargingSkill(request.SkillId);
  }

  const int sequence = request.Sequence;
  const int comboIndex = skills.GetSkillCombo(sequence).ComboIndex;
  skills.OnSetButtonFreeze = [buttons = caster->Combat().LayerCombatController](uint8_t index,
                                                                                bool isFreeze) {
    if (buttons) buttons->SetButtonFreeze(index, isFreeze);
  };
  skills.OnUnSuccessUseSkill = [tell = OnUnsuccessful, sequence] { tell(sequence - 1); };
  skills.OnSetCooldown = [=] { Spend(*caster, rows, sequence, comboIndex); };
  skills.OnSkillDone.Add(
      caster.Get(), [=] { caster->OnUpdateComboSequence(ComboStepDone, sequence, comboIndex); });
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
