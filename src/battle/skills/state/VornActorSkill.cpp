/*
 * Starts an actor's skill uses and keeps their cooldowns, charges and button steps in line. A use
 * resolves the skill and level rows, enhances them, applies a charge ratio if there is one, makes
 * the actor busy, and then hands the rows to CoreSkill. The resolved rows stay in m_Current, which
 * the charge and commit steps read, so it must be set before them. Cooldowns are not started by
 * the use itself: SpendCharge does that later, for all steps of a charge button together. Reset
 * brings the state back to that of an actor without skills.
 */
#include "battle/skills/state/VornActorSkill.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/Enhancement.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "data/tables/ItemTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

using engine::Time;
using net::EquipmentSubType;

namespace {

constexpr float SwingBackAfterInterruption = 0.5f;
constexpr int32_t LastButton = 99;  // passive skills have higher sequences

// Tells whether the level has an effect with the Cooldown key. Effects without a row are passed
// over.
bool ChangesItsCooldown(const data::SkillLevel& level) {
  return std::ranges::any_of(level.SkillEffects, [](const Shared<data::SkillEffect>& skillEffect) {
    const Shared<data::Effect> effect = VornSkillManager::GetEffectData(skillEffect->EffectId);
    return effect && effect->Key == data::EffectKey::Cooldown;
  });
}

Shared<net::CurrentDataUseSkill> Describe(VornActorSkill& skills, const SkillSequence& step) {
  // Must come before the read below, because the record is copied and would otherwise hold the
  // charges from before this calculation.
  skills.CalculateSkillAmmo(step.SkillId);
  const DataUseSkill use = skills.GetDataUseSkill(step.SkillId);
  const auto button = engine::New<net::CurrentDataUseSkill>();
  button->Sequence = uint8_t(step.Sequence);
  button->CurrentComboSequence = uint8_t(step.ComboSequence);
  button->CurrentAmmo = uint8_t(use.CurrentSkillAmmo);
  button->CurrentMaxAmmo = uint8_t(use.MaxSkillAmmo);
  button->CurrentMaxCooldown = use.Cooldown;
  if (use.CurrentSkillAmmo < use.MaxSkillAmmo) {
    // Turns the stored progress into what is left: with a cooldown of 8 and a progress of 3, it
    // sends 5. With full charges nothing is reloading, so the field keeps its default.
    button->CurrentCooldown = use.Cooldown - use.CurrentCooldown;
  }
  return button;
}

}  // namespace

// Base classes are built before members, so the auto-cast list does not exist yet when
// EquipmentSkills receives it. That constructor may keep the reference but must not use it.
VornActorSkill::VornActorSkill(VornActorBase& self)
    : Charging(self),
      EquipmentSkills(self, *this, *this, *this, m_ActorSkillAutoCast),
      m_Self(self),
      m_ActorSkillAutoCast(self) {}

void VornActorSkill::UseSkill(VornActorBase* target, EquipmentSubType subType, int32_t skillId,
                              int32_t level, const Vector3& direction,
                              const Shared<net::ChargeRatio>& chargeRatio, int32_t seed) {
  // Starts the seed again, because server and clients may have drawn a different number of times
  // before.
  const SeededDraws draws(seed);
  ResetIdleTime(m_Self);
  if (framework::IsServer()) OnSkillDone.Clear();
  ParentSkillEffectActivatedList.clear();

  const SkillRows resolved = Resolve(subType, skillId, level);
  // An unknown skill or level ends the use here. The actor does not become busy, and m_Current
  // still holds the previous use.
  if (!resolved) return;
  // Both variables point to the same level object, so what ReleaseCharge changes through m_Current
  // also reaches CoreSkill through rows.
  const SkillRows rows = m_Current = DoActiveEnhance(resolved, subType);
  if (chargeRatio && VornSkillManager::IsCharge(rows.Level)) ReleaseCharge(*chargeRatio);
  Commit(direction);
  // A skill aimed at the actor itself ignores the target that the caller passed.
  if (rows.Skill->TargetType == data::TargetType::Self) target = &m_Self;
  CoreSkill::I().UseSkill(m_Self, target, rows, direction, seed);
}

// With an equipment type, the rows come from the skills held for that equipment. With None, they
// come straight from the skill table and are enhanced here. A missing row is reported once and
// gives empty rows, which the caller must test.
SkillRows VornActorSkill::Resolve(EquipmentSubType subType, int32_t skillId, int32_t level) {
  if (subType != EquipmentSubType::None) {
    return GetSkillDataFullEnhanceBySkillId(skillId, level, subType, true);
  }
  const Shared<data::Skill> skill = VornSkillManager::GetSkillData(skillId);
  const Shared<data::SkillLevel> row = skill ? skill->GetSkillLevelData(level) : nullptr;
  if (row) return {skill, EnhanceEffectEnhance(*row, m_Self, true)};
  VornSkillManager::ReportOnce("Skill " + std::to_string(skillId) +
                               (skill ? " has no level " + std::to_string(level) : " has no row"));
  return {};
}

// Moves each value from its uncharged to its fully charged amount by its own ratio. An attack of
// 100 with a maximum of 250 and a ratio of 0.5 becomes 175. Attacks lose their fraction in the
// conversion to whole numbers.
void VornActorSkill::ReleaseCharge(const net::ChargeRatio& ratio) {
  using engine::Lerp;
  ClearChargeParticleEffect();
  data::SkillLevel& level = *m_Current.Level;
  level.AreaDistance =
      Lerp(level.AreaDistance, level.AreaDistanceMaxCharge, ratio.AreaDistanceChargeRatio);
  level.PhysicalAttack =
      int32_t(Lerp(float(level.PhysicalAttack), float(level.PhysicalAttackMaxCharge),
                   ratio.PhysicalAttackChargeRatio));
  level.MagicAttack = int32_t(Lerp(float(level.MagicAttack), float(level.MagicAttackMaxCharge),
                                   ratio.MagicAttackChargeRatio));
  ReleaseHold();
}

// The effects of every use on the actor: it cancels some statuses, turns the actor, and keeps it
// busy and in place.
void VornActorSkill::Commit(const Vector3& direction) {
  if (framework::AppliesRules()) {
    m_Self.Combat().TellCancelled(m_Self, m_Self.ActorStatusEffect().CancelStatus(
                                              SkillOrItem, data::EffectCancelType::UseSkill));
  }
  const data::SkillLevel& level = *m_Current.Level;
  // Together with the time stored next, this defines how long IsUsingSkill stays true.
  m_SwingBack = PacedTime(level.DelayTime + level.CastTime, *m_Current.Skill, m_Self);
  TimeLastUseSkill = Time::Now();
  // A zero direction means that the use has none, so the actor keeps facing the way it did.
  if (!ApproximatelyEqual(direction, Vector3::Zero)) m_Self.SetDirection(direction);
  // A skill without a delay can be used on the move, so only the others stop the actor.
  if (level.DelayTime <= 0) return;
  const CharacterRef character = m_Self.AsCharacter();
  if (character && character->IsMoving) character->StopMoveRoutine();
  m_Self.SetMoveAnimation(false);
}

void VornActorSkill::StopCasting() {
  if (!IsCasting()) return;
  m_SwingBack = SwingBackAfterInterruption;
  TimeLastUseSkill = Time::Now();
  CoreSkill::I().StopCasting(m_Self);
  CastingTime = 0;
  // Dropping the handler keeps the interrupted cast from starting its cooldown, so no charge is
  // lost through it.
  OnSetCooldown = nullptr;
  OnCasting(0);
  // What follows concerns the button and the animation, which the server leaves alone.
  if (framework::IsServer()) return;
  OnSetButtonFreeze.Take()(CastingButton, false);
  OnUnSuccessUseSkill.Take()();
  m_Self.AC->SetBoolean(data::AnimationType::LoopEnd, true);
}

// The end is inclusive: a use at 10 with a swing back of 0.5 still counts at 10.5. After a reset
// the swing back is 0, and LongAgo keeps the result false even at game time 0.
bool VornActorSkill::IsUsingSkill() const {
  return m_SwingBack >= Time::Now() - TimeLastUseSkill;
}

// Creates the cooldown record on first demand, with one charge, so the skill is ready at once.
// While cooldowns are switched off, the charges are refilled before they are counted.
bool VornActorSkill::CheckReadyUseSkill(int32_t skillId, const data::SkillLevel& level,
                                        bool isNormalAttack) {
  if (!HasUseSkillData(skillId)) {
    CreateUseSkillData(skillId, 1, level.Charge, isNormalAttack,
                       CalculateSkillCooldown(level.CooldownTime, isNormalAttack));
  }
  if (m_Self.Combat().IsZeroCooldown) Refill(skillId);
  return CalculateSkillAmmo(skillId) > 0;
}

float VornActorSkill::CalculateSkillCooldown(float cooldown, bool isNormalAttack) const {
  if (m_Self.Combat().IsZeroCooldown) return 0;
  const StaticStatistics& statistics = m_Self.Static();
  // Attack speed shortens normal attacks only: 1.2 seconds at a speed of 1.5 become 0.8, before
  // the general modifiers. A speed of 0 is skipped, as it would divide by zero.
  if (isNormalAttack && statistics.AttackSpeed != 0) cooldown /= statistics.AttackSpeed;
  return ModifiedCooldown(cooldown, statistics.CooldownPercentage, statistics.CooldownValue);
}

void VornActorSkill::UpdateSkillCooldown() {
  for (int i = 0; i < m_DicUseSkill.Count(); ++i) {
    // The entry is found again by index in each pass, so no iterator is held across the calls
    // below.
    const int32_t skillId = (m_DicUseSkill.begin() + i)->first;
    const EquipmentSkillEnhanced held = GetEquipmentSkill(EquipmentSubType::Weapon, skillId);
    if (held.IsEmpty()) continue;
    SkillRows rows = held.Rows();
    // This runs whenever a status changes, so a level is only copied if that makes a difference.
    if (ChangesItsCooldown(*rows.Level)) rows = GetSkillDataFullEnhanceBySkillId(skillId);
    const float cooldown =
        CalculateSkillCooldown(rows.Level->CooldownTime, rows.Skill->IsNormalAttack);
    UpdateSkillCooldown(rows.Skill->Sequence, skillId, cooldown);
    // The bullet bar shows the normal attack, so other buttons do not update it.
    if (rows.Skill->Sequence != NormalAttackButton) continue;
    m_Self.OnUpdateActorBulletBar({.Shots = GetLastCurrentAmmo(skillId),
                                   .Loaded = GetCurrentCooldown(skillId),
                                   .SecondsPerShot = cooldown});
  }
}

template <class Each>
void VornActorSkill::ForEachSharingStep(int32_t sequence, int32_t skillId, Each each) {
  const SkillCombo& combo = GetSkillCombo(sequence);
  if (combo.IsEmpty()) return;
  if (combo.ActivationType != data::ButtonActivationType::Charge) return each(skillId);
  for (const SkillSequence& step : combo.SkillSequenceList) each(step.SkillId);
}

void VornActorSkill::UpdateSkillCooldown(int32_t sequence, int32_t skillId, float cooldown) {
  ForEachSharingStep(sequence, skillId, [&](int32_t id) { UpdateSkillCooldown(id, cooldown); });
}

void VornActorSkill::UpdateSkillAmmo(int32_t sequence, int32_t skillId, int32_t delta) {
  ForEachSharingStep(sequence, skillId, [&](int32_t id) { AddAmmo(id, delta); });
}

void VornActorSkill::SpendCharge(int32_t sequence, int32_t skillId, float cooldown,
                                 float additionalCooldown) {
  UpdateSkillCooldown(sequence, skillId, cooldown);
  // A cooldown of 0 takes no charge, so a skill without a cooldown does not run out.
  UpdateSkillAmmo(sequence, skillId, cooldown > 0 ? -1 : 0);
  ForEachSharingStep(sequence, skillId,
                     [&](int32_t id) { UpdateCurrentSkillCooldown(id, additionalCooldown); });
}

// Lists each button's current step last, after those other steps that are still cooling down. The
// combo time is checked first, so that the current step is read after that check.
void VornActorSkill::GetCurrentDataUseSkill(engine::List<Shared<net::CurrentDataUseSkill>> result) {
  for (const auto& [sequence, combo] : SkillComboDict()) {
    CheckComboActiveTime(sequence);
    const SkillSequence current = GetSkillSequence(sequence);
    // The button's last entry is its current step.
    for (const SkillSequence& step : combo.SkillSequenceList) {
      if (step.ComboSequence != current.ComboSequence && SecondsUntilReady(step.SkillId) > 0)
        result.Add(Describe(*this, step));
    }
    const auto button = Describe(*this, current);
    button->Sequence = uint8_t(sequence);
    // The first step waits for nothing. Later ones report the time left to continue the combo: a
    // duration of 3 that began 1.25 seconds ago gives 1.75, and never less than 0.
    if (current.ComboSequence >= 2) {
      button->CurrentComboDuration =
          std::max(current.Duration - float(Time::Now() - combo.ActiveTime), 0.0f);
    }
    result.Add(button);
  }
}

// An id that is not a weapon leaves the buttons as they are, while a weapon without skills empties
// them.
void VornActorSkill::AddSkillCombo(int32_t weaponId) {
  const Shared<data::Equipment> weapon = VornSkillManager::GetEquipmentData(weaponId);
  if (!weapon || weapon->SubType != EquipmentSubType::Weapon) return;
  ClearCombos();
  if (!weapon->Skills) return;
  for (const Shared<data::Skill>& skill : weapon->Skills) {
    if (!skill || skill->Sequence > LastButton) continue;
    if (!GetEquipmentSkill(EquipmentSubType::Weapon, skill->Id).IsEmpty()) AddComboStep(*skill);
  }
}

void VornActorSkill::Tick(float elapsed) {
  // Comes first, so that the auto casts below run after the equipment skills have been brought up
  // to date.
  if (m_IsOutdated) EnhanceEquipmentSkills();
  TickSkillObjects(elapsed);
  m_ActorSkillAutoCast.Tick();
}

void VornActorSkill::Reset() {
  RemoveAllSkillObjectData();
  RemoveAllSummon();
  // Code that remembered the earlier number can tell by comparing it that the actor has been reset
  // since.
  ++m_Life;
  CastingRoutine.Stop();
  ForgetCharge();
  ForgetSkills();
  ClearCombos();
  ClearUseSkillDict();
  // Drops the entries without switching them off, so no passive is cancelled through this list.
  m_ActorSkillAutoCast.Clear();
  ParentSkillEffectActivatedList.clear();
  m_Current = {};
  m_SwingBack = CastingTime = 0;
  TimeLastUseSkill = LongAgo;
  AbleToUseSkill = true;
  OnSkillDone.Clear();
  OnSetCooldown = nullptr;
}

// Removes the listeners too, which Reset keeps, along with the handlers of a single use.
void VornActorSkill::ResetAllCallback() {
  OnCasting.Clear();
  OnSkillMissed.Clear();
  OnSkillInterrupt.Clear();
  OnSetSkillStack.Clear();
  OnSkillRevealChest.Clear();
  OnSkillDone.Clear();
  OnSetCooldown = nullptr;
  OnSetButtonFreeze = nullptr;
  OnUnSuccessUseSkill = nullptr;
  OnSetAllButtonDisable.Clear();
}

}  // namespace battle
