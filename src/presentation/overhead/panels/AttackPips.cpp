/*
 * Keeps the ammunition and combo dots of one actor up to date. Binding reads the current state
 * once and then subscribes to the actor's events, which correct the rows from there on. Between
 * events, the update advances both timers itself, so shots return and an abandoned combo expires
 * without further messages. Unbinding empties the rows and ends the subscriptions.
 */
#include "presentation/overhead/panels/AttackPips.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/UseRecord.h"
#include "battle/skills/state/NormalAttack.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using battle::NormalAttackButton;
using data::ButtonActivationType;

REGISTER_CLASS(AttackPips, "Zarn.Vorn.Actor.AttackPips");

namespace {

constexpr float LAST_COMBO_UI_DELAY = 0.75f;

}  // namespace

void AttackPips::Bind(battle::VornActorBase& actor) {
  m_Actor = &actor;
  m_AmmoUI->Init("Ammo");
  m_ComboUI->Init("Combo");
  SetAmmo();
  SetCombo();
  // The capacities decide which events are needed, so both rows must be filled in before this
  // point.
  if (m_AmmoUI->GetCapacity() > 0) {
    actor.OnShowActorBulletBar.Add(this, &AttackPips::OnShowActorBulletBar);
    actor.OnUpdateActorBulletBar.Add(this, &AttackPips::OnUpdateActorBulletBar);
    actor.ActorSkill().OnSetSkillStack.Add(this, &AttackPips::OnSetSkillStack);
  }
  if (m_ComboUI->GetCapacity() > 0) {
    actor.OnUpdateComboSequence.Add(this, &AttackPips::OnUpdateComboSequence);
  }
}

void AttackPips::Unbind() {
  m_AmmoUI->ClearCapacity();
  m_ComboUI->ClearCapacity();
  m_AmmoUI->Current = m_ComboUI->Current = 0;
  m_UntilComboReset = 0;
  // The member is cleared first, so a second call finds no actor and skips the removal. All four
  // events are covered, whichever ones Bind subscribed to.
  if (const battle::ActorRef actor = std::exchange(m_Actor, nullptr)) {
    actor->OnShowActorBulletBar.RemoveAll(this);
    actor->OnUpdateActorBulletBar.RemoveAll(this);
    actor->ActorSkill().OnSetSkillStack.RemoveAll(this);
    actor->OnUpdateComboSequence.RemoveAll(this);
  }
}

void AttackPips::SetAmmo() {
  battle::VornActorSkill& skills = m_Actor->ActorSkill();
  const battle::SkillRows attack = skills.GetSkillDataFullEnhanceBySequence(NormalAttackButton);
  // An attack with a single charge has nothing to count, so the row gets no capacity.
  if (!attack || !attack.Skill->IsNormalAttack || attack.Level->Charge <= 1) return;
  m_AmmoUI->SetCapacity(uint8_t(attack.Level->Charge));
  m_AmmoUI->SetCurrentBullet(skills.GetLastCurrentAmmo(attack.Skill->Id));
  // An estimate, until the next shot reports the exact time.
  m_AmmoUI->LimitActive = skills.CalculateSkillCooldown(attack.Level->CooldownTime, true);
}

void AttackPips::SetCombo() {
  const battle::SkillCombo& combo = m_Actor->ActorSkill().GetSkillCombo(NormalAttackButton);
  if (combo.SkillSequenceList.size() < 2 || combo.ActivationType != ButtonActivationType::Repeat) {
    return;
  }
  m_ComboUI->SetCapacity(uint8_t(combo.SkillSequenceList.size()));
  // An index of 3 lights 2 dots, and 0 is kept from becoming -1.
  m_ComboUI->SetCurrentBullet(uint8_t(std::max(combo.ComboIndex - 1, 0)));
}

void AttackPips::OnUpdateActorBulletBar(const battle::BulletBar& bar) {
  if (m_AmmoUI->GetCapacity() == 0) return;
  // During a reload the new duration waits for the next step, so the running step keeps its
  // length. This must be chosen before the count changes below, because IsReloading reads that
  // count.
  float& limit = IsReloading() ? m_AmmoUI->NextLimitActive : m_AmmoUI->LimitActive;
  limit = bar.SecondsPerShot;
  m_AmmoUI->SetCurrentBullet(uint8_t(bar.Shots));
  m_AmmoUI->LastCurrentActive = bar.Loaded;
}

void AttackPips::OnSetSkillStack(int32_t, int32_t amount, bool) {
  m_AmmoUI->SetCurrentBullet(uint8_t(amount));
}

void AttackPips::OnUpdateComboSequence(uint8_t state, int32_t sequence, int32_t comboSequence) {
  const battle::VornActorSkill& skills = m_Actor->ActorSkill();
  if (skills.GetSkillCombo(sequence).ActivationType != ButtonActivationType::Repeat) return;
  // Each event restarts the time, so the combo expires only if no new one arrives within the
  // step's duration.
  m_ComboUI->LastCurrentActive = 0;
  m_ComboUI->LimitActive = skills.GetSkillSequence(sequence, comboSequence).Duration;
  // A pip lights up when its combo step has finished, but the last pip already when its step
  // begins.
  const bool isLast = skills.GetSkillSequence(sequence, comboSequence + 1).IsEmpty();
  const bool hasFinished = state == battle::ComboStepFinished;
  if (isLast && hasFinished) m_UntilComboReset = LAST_COMBO_UI_DELAY;
  // In a combo of three steps, the row changes when steps 1 and 2 finish and when step 3 begins.
  // The end of step 3 changes no dot and only starts the delay.
  if (isLast != hasFinished) m_ComboUI->SetCurrentBullet(uint8_t(comboSequence));
}

void AttackPips::OnUpdate() {
  const float seconds = engine::Time::Delta();
  if (IsReloading() && m_AmmoUI->Pass(seconds)) m_AmmoUI->SetCurrentBullet(m_AmmoUI->Current + 1);
  // A full row does not count as being in a combo, so this leaves the last dot alone and the delay
  // below empties the row.
  if (IsInCombo() && m_ComboUI->Pass(seconds)) m_ComboUI->SetCurrentBullet(0);
  if (m_UntilComboReset > 0 && (m_UntilComboReset -= seconds) <= 0) m_ComboUI->SetCurrentBullet(0);
}

}  // namespace presentation
