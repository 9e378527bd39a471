/*
 * Turns the server's skill broadcasts into calls on the caster's VornActorSkill. A cast broadcast
 * first attaches callbacks to that object and sets its combo state, and then calls UseSkill, so
 * the order of steps in OnSkillCommandBroadcast matters. The charge is not spent when the
 * broadcast arrives but in the OnSetCooldown callback, through SpendCharge. The charge, turn and
 * cancel broadcasts look up their caster with FindOtherCaster and act on it at once, without
 * callbacks.
 */
#include "battle/client/replay/SkillReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/client/aiming/CombatControls.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/casting/UseRecord.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle::client {
namespace {

// While observing, no character counts as the player's own, so the charges of a watched character
// are replayed like those of others.
bool IsOwnPlayer(const VornActorBase& actor) {
  return !IsObserving() && IsLocalCharacter(actor);
}

Vector3 DirectionOf(const net::SkillCommandBroadcast& record) {
  return record.Direction ? record.Direction->ToVector3() : Vector3();
}

// Null means either that the actor is not known here or that it is the player's own, so callers
// need a single test.
ActorRef FindOtherCaster(const net::SkillCommandBroadcast& record) {
  const ActorRef caster = FindActor(record.UserId, record.UserType);
  return caster && !IsOwnPlayer(*caster) ? caster : nullptr;
}

// Makes the buttons show the progress of the use that starts now.
void ConnectButtons(VornActorSkill& skills, int index) {
  // Assignment replaces the callbacks of the previous use, so the buttons follow the latest cast.
  // The index counts from 0: a Sequence of 1 gives index 0.
  skills.OnSetButtonFreeze = [](uint8_t button, bool isFrozen) {
    CombatControls::Current().SetButtonFreeze(button, isFrozen);
  };
  skills.OnUnSuccessUseSkill = [index] {
    CombatSystem& combat = CombatSystem::I();
    combat.OnSkillCancel(index);
    combat.ResetAimSkill();
    CombatControls::Current().OnCancelCharge(index);
  };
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

void SkillReplay::SpendCharge(VornActorBase& caster, const net::SkillCommandBroadcast& use) {
  if (IsOwnPlayer(caster)) CombatSystem::I().UpdateCombatControllerAfterUseSkill(use);
  VornActorSkill& skills = caster.ActorSkill();
  // The charge is spent before the bullet bar is filled, so that the bar shows the state after
  // this shot.
  skills.SpendCharge(use.Sequence, use.SkillId, use.Cooldown, use.AdditionalCooldown);
  if (use.Sequence == NormalAttackButton) {
    caster.OnUpdateActorBulletBar({.Shots = skills.GetLastCurrentAmmo(use.SkillId),
                                   .Loaded = skills.GetCurrentCooldown(use.SkillId),
                                   .SecondsPerShot = use.Cooldown + use.AdditionalCooldown});
  }
  caster.OnUpdateComboSequence(ComboStepUsed, use.Sequence, use.ComboSequence);
}

void SkillReplay::OnSkillCommandBroadcast(const Shared<net::SkillCommandBroadcast>& record) {
  // Stays in scope until the method returns, and so covers the UseSkill call.
  const SeededDraws draws(record->Seed);
  const ActorRef caster = FindActor(record->UserId, record->UserType);
  if (!caster || !caster->IsActiveInScene()) return;

  VornActorSkill& skills = caster->ActorSkill();
  if (IsOwnPlayer(*caster)) ConnectButtons(skills, record->Sequence - 1);
  // Has to be set before UseSkill starts the cast. The lambda shares ownership of the record, so
  // its values outlast this method, and it tests the caster, which may be gone when the cooldown
  // starts.
  skills.OnSetCooldown = [caster, record] {
    if (caster) SpendCharge(*caster, *record);
  };
  skills.OnSkillDone.Add(caster.Get(), [caster, record] {
    caster->OnUpdateComboSequence(ComboStepFinished, record->Sequence, record->ComboSequence);
  });
  skills.SetComboIndex(record->Sequence, record->NextComboSequence);
  // A next step of 0 or 1 means that no combo is under way, so the time is cleared. With 2, the
  // second step is due and the present time is stored.
  skills.SetComboActiveTime(record->Sequence,
                            record->NextComboSequence < 2 ? 0 : engine::Time::Now());
  skills.UseSkill(FindActor(record->TargetId, record->TargetType).Get(),
                  net::EquipmentSubType(record->EquipmentSubTypeId), record->SkillId,
                  record->SkillLevel, DirectionOf(*record), record->ChargeRatio, record->Seed);
}

void SkillReplay::OnSkillChargeBroadcast(const net::SkillCommandBroadcast& record) {
  const ActorRef caster = FindOtherCaster(record);
  // A missing caster and a missing skill object both end as null here, so one test covers them.
  const auto skill = caster ? VornSkillManager::GetSkillObject(record.SkillId) : nullptr;
  if (!skill) return;
  CoreSkill::ShowCharge(*caster, *skill, DirectionOf(record));
}

void SkillReplay::OnSkillChangeDirectionBroadcast(const net::SkillCommandBroadcast& record) {
  if (const ActorRef caster = FindOtherCaster(record)) caster->SetDirection(DirectionOf(record));
}

void SkillReplay::OnSkillCancelChargeBroadcast(const net::SkillCommandBroadcast& record) {
  if (const ActorRef caster = FindOtherCaster(record)) caster->ActorSkill().CancelChargingSkill();
}

}  // namespace battle::client
