#include "battle/client/replay/SkillReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/combat/CombatControls.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/VornActorSkill.h"
#include "data/catalogue/AnimationType.h"
#include "engine/math/Mathf.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle::client {
namespace {

// The states of OnUpdateComboSequence.
constexpr uint8_t Used = 0;
constexpr uint8_t Finished = 1;

bool IsOwnPlayer(const VornActorBase& actor) {
  return !IsObserving() && IsLocalCharacter(actor);
}

Vector3 DirectionOf(const net::SkillCommandBroadcast& record) {
  return record.Direction ? record.Direction->ToVector3() : Vector3();
}

ActorRef FindOtherCaster(const net::SkillCommandBroadcast& record) {
  const ActorRef caster = FindActor(record.UserId, record.UserType);
  return caster && !IsOwnPlayer(*caster) ? caster : nullptr;
}

// Lets the buttons follow the use that is about to be cast.
void ConnectButtons(VornActorSkill& skills, int index) {
  skills.OnSetButtonFreeze = [](uint8_t button, bool isFrozen) {
    if (const auto& buttons = CombatSystem::I().LayerCombatController) {
      buttons->SetButtonFreeze(button, isFrozen);
    }
  };
  skills.OnUnSuccessUseSkill = [index] {
    CombatSystem& combat = CombatSystem::I();
    combat.OnSkillCancel(index);
    combat.ResetAimSkill();
    if (combat.LayerCombatController) combat.LayerCombatController->OnCancelCharge(index);
  };
}

// The use counts: its charge is spent and its cooldown begins.
void OnSetCooldown(VornActorBase& caster, const net::SkillCommandBroadcast& record) {
  const bool hasExtra = !engine::Approximately(record.AdditionalCooldown, 0);
  if (IsOwnPlayer(caster)) {
    CombatSystem& combat = CombatSystem::I();
    combat.UpdateCombatControllerAfterUseSkill(record.Sequence, record.ComboSequence,
                                               record.SkillId, record.Cooldown,
                                               record.IntervalCooldown);
    if (hasExtra && combat.LayerCombatController) {
      combat.LayerCombatController->OnAddButtonCurrentCooldown(record.Sequence - 1,
                                                               record.AdditionalCooldown);
    }
  }
  VornActorSkill& skills = caster.ActorSkill();
  skills.UpdateSkillCooldown(record.Sequence, record.SkillId, record.Cooldown);
  skills.UpdateSkillAmmo(record.Sequence, record.SkillId, record.Cooldown > 0 ? -1 : 0);
  if (hasExtra) skills.UpdateCurrentSkillCooldown(record.SkillId, record.AdditionalCooldown);
  if (record.Sequence == 1) {
    caster.OnUpdateActorBulletBar(skills.GetLastCurrentAmmo(record.SkillId),
                                  skills.GetCurrentCooldown(record.SkillId), record.Cooldown,
                                  record.AdditionalCooldown);
  }
  caster.OnUpdateComboSequence(Used, record.Sequence, record.ComboSequence);
}

}  // namespace

SkillReplay::SkillReplay() {
  using net::Gameplay::Manager;
  using Id = net::Gameplay::MessageId;
  Listen<Manager>(Id::SkillCommandBroadcast, this, &SkillReplay::OnSkillCommandBroadcast);
  Listen<Manager>(Id::SkillChargeBroadcast, this, &SkillReplay::OnSkillChargeBroadcast);
  Listen<Manager>(Id::SkillCancleChargeBroadcast, this, &SkillReplay::OnSkillCancelChargeBroadcast);
  Listen<Manager>(Id::SkillChangeDirectionBroadcast, this,
                  &SkillReplay::OnSkillChangeDirectionBroadcast);
}

void SkillReplay::OnSkillCommandBroadcast(const Shared<net::SkillCommandBroadcast>& record) {
  const SeededDraws draws(record->Seed);
  const ActorRef caster = FindActor(record->UserId, record->UserType);
  if (!caster || !caster->IsActiveInScene()) return;

  VornActorSkill& skills = caster->ActorSkill();
  if (IsOwnPlayer(*caster)) ConnectButtons(skills, record->Sequence - 1);
  skills.OnSetCooldown = [caster, record] {
    if (caster) OnSetCooldown(*caster, *record);
  };
  skills.OnSkillDone.Add(caster.Get(), [caster, record] {
    caster->OnUpdateComboSequence(Finished, record->Sequence, record->ComboSequence);
  });
  skills.SetComboIndex(record->Sequence, record->NextComboSequence);
  skills.UseSkill(FindActor(record->TargetId, record->TargetType).Get(),
                  net::EquipmentSubType(record->EquipmentSubTypeId), record->SkillId,
                  record->SkillLevel, DirectionOf(*record), record->ChargeRatio, record->Seed);
}

void SkillReplay::OnSkillChargeBroadcast(const net::SkillCommandBroadcast& record) {
  const ActorRef caster = FindOtherCaster(record);
  const auto skill = caster ? VornSkillManager::GetSkillObject(record.SkillId) : nullptr;
  if (!skill) return;
  CoreSkill::ShowCharge(*caster, *skill, DirectionOf(record));
}

void SkillReplay::OnSkillChangeDirectionBroadcast(const net::SkillCommandBroadcast& record) {
  if (const ActorRef caster = FindOtherCaster(record)) caster->SetDirection(DirectionOf(record));
}

void SkillReplay::OnSkillCancelChargeBroadcast(const net::SkillCommandBroadcast& record) {
  const ActorRef caster = FindOtherCaster(record);
  const auto skill = caster ? VornSkillManager::GetSkillObject(record.SkillId) : nullptr;
  if (!skill) return;
  caster->ActorSkill().CancelChargingSkill(record.SkillId);
  caster->ActorSkill().ClearChargeParticleEffect();
  if (skill->Charge.IsMoveable) return;
  caster->ActorSkill().ReleaseHold();
  caster->AC->SetTrigger(data::AnimationType::LoopEnd);
}

}  // namespace battle::client
