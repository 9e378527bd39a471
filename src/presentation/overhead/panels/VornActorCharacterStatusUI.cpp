/*
 * Extends the fighter's panel with level, experience, attack dots, cast bar and crowd control bar.
 * The base class drives the life cycle: its setup calls SetUI and then AddEvent, and its reset
 * calls RemoveEvent, all of them overridden here. SetUI copies the actor's present state, and the
 * handlers then keep the bars current. The crowd control bar works from the debuff list that the
 * base class maintains, so the base method runs before the bar is chosen.
 */
#include "presentation/overhead/panels/VornActorCharacterStatusUI.h"

#include <optional>

#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/panels/HealthUI.h"

namespace presentation {

using battle::ActorRef;
using data::EffectGroup;
using framework::ZarnCharacterType;

REGISTER_CLASS(VornActorCharacterStatusUI, "Zarn.Vorn.Actor.VornActorCharacterStatusUI");

namespace {

// Lists the exceptions, so a newly added group counts as taking control until it is named here.
bool TakesControl(EffectGroup group) {
  return group != EffectGroup::Bleeding && group != EffectGroup::Steal &&
         group != EffectGroup::Burn;
}

}  // namespace

void VornActorCharacterStatusUI::SetupStatusUI() {
  VornActorStatusUI::SetupStatusUI();
  m_ActorHeight *= CharacterHeadRoom;
  // Sets the layer in both cases, because the panel may still be hidden from an earlier actor that
  // died.
  SetHidden(m_Actor->GetIsDead());
}

// Requires the character's UserDetail and its Data to be present.
void VornActorCharacterStatusUI::SetUI() {
  net::UserFullDetail& detail = *m_Actor->AsCharacter()->UserDetail;
  const battle::DynamicStatistics& now = m_Actor->Dynamic();
  SetName(detail.Data->UserName);
  SetCurrentTypeHp(detail.IsIncapacitated);
  detail.HpRatio = HitPointRatio();
  m_ExperienceUI->SetLevel(detail.Level);
  // Without a next level the bar stays empty instead of dividing by zero; 30 of 120 points gives
  // 0.25.
  m_ExperienceUI->SetCurrent(
      now.ExperienceNext > 0 ? float(now.ExperiencePoint) / float(now.ExperienceNext) : 0);
  const battle::VornActorSkill& skills = m_Actor->ActorSkill();
  // Passing the time since the last skill use lets a cast already under way continue: 0.5 seconds
  // into a cast of 2, the bar starts at 0.5.
  m_SpellUI->RunCurrent(skills.CastingTime, float(engine::Time::Now() - skills.TimeLastUseSkill),
                        false);
  m_CrowdControlUI->Clear();
  m_Pips->Bind(*m_Actor);
  // Fills the debuff list, which CheckCrowdControl reads next. The crowd control bar was cleared
  // above, since a running one would make that check return early.
  VornActorStatusUI::SetUI();
  CheckCrowdControl(true);
}

void VornActorCharacterStatusUI::ResetUI() {
  m_Pips->Unbind();
  m_SpellUI->Clear();
  m_CrowdControlUI->Clear();
  VornActorStatusUI::ResetUI();
}

void VornActorCharacterStatusUI::AddEvent() {
  VornActorStatusUI::AddEvent();
  battle::VornActorCharacter& actor = *m_Actor->AsCharacter();
  actor.OnDead.Add(this, [this](ActorRef, ActorRef) { SetHidden(true); });
  actor.OnIncapacitated.Add(this, [this](ActorRef, bool isDown) { SetCurrentTypeHp(isDown); });
  actor.OnLevelUp.Add(this, [this](uint8_t level) { m_ExperienceUI->SetLevel(level); });
  actor.OnExperience.Add(this, [this](float progress) { m_ExperienceUI->SetCurrent(progress); });
  actor.ActorSkill().OnCasting.Add(
      this, [this](float seconds) { m_SpellUI->RunCurrent(seconds, 0, false); });
  actor.OnWeaponChanged.Add(this, &VornActorCharacterStatusUI::OnWeaponChanged);
}

// Must mirror AddEvent. A handler left behind would go on changing this panel after it has passed
// to another actor.
void VornActorCharacterStatusUI::RemoveEvent() {
  VornActorStatusUI::RemoveEvent();
  battle::VornActorCharacter& actor = *m_Actor->AsCharacter();
  actor.OnDead.RemoveAll(this);
  actor.OnIncapacitated.RemoveAll(this);
  actor.OnLevelUp.RemoveAll(this);
  actor.OnExperience.RemoveAll(this);
  actor.ActorSkill().OnCasting.RemoveAll(this);
  actor.OnWeaponChanged.RemoveAll(this);
}

// Rebuilds everything for the new weapon. ResetUI also removes the event handlers, so AddEvent has
// to follow, and because they were removed first, none is registered twice.
void VornActorCharacterStatusUI::OnWeaponChanged(int32_t) {
  ResetUI();
  SetUI();
  AddEvent();
}

void VornActorCharacterStatusUI::SetHidden(bool isHidden) {
  GetObject().SetLayer(engine::LayerIndex(isHidden ? "HiddenUI" : "WorldSpaceUI"), true);
}

// Being knocked down overrides the side's colour. Any character type other than Ally or Enemy gets
// Own.
void VornActorCharacterStatusUI::SetCurrentTypeHp(bool isIncapacitated) {
  HealthUI::Kind kind = HealthUI::Own;
  if (m_Actor->CharacterType == ZarnCharacterType::Ally) kind = HealthUI::Ally;
  if (m_Actor->CharacterType == ZarnCharacterType::Enemy) kind = HealthUI::Enemy;
  m_HpUI.As<HealthUI>()->SetCurrentType(isIncapacitated ? HealthUI::KnockedDown : kind);
}

// The order matches the highlight objects: 0 hit points, 1 experience, 2 crowd control. A bar that
// is not active gets no highlight, nor does an index past the end.
bool VornActorCharacterStatusUI::IsHighlighted(std::size_t index) const {
  const ui::FillBarUI* bars[] = {m_HpUI.Get(), m_ExperienceUI.Get(), m_CrowdControlUI.Get()};
  return index < std::size(bars) && bars[index]->ActiveUI();
}

void VornActorCharacterStatusUI::OnEffectStart(const engine::Shared<data::Effect>& effect,
                                               float duration) {
  VornActorStatusUI::OnEffectStart(effect, duration);
  // A shorter effect leaves the bar alone: with 3 seconds reported by the bar, a new effect of 2
  // seconds changes nothing.
  if (IsShownDebuff(*effect) && TakesControl(effect->Group) &&
      duration > m_CrowdControlUI->GetCurrentDuration()) {
    m_CrowdControlUI->RunCurrent(duration, 0, true);
  }
}

void VornActorCharacterStatusUI::OnEffectStop(EffectGroup group, data::EffectKey key) {
  // Checked before the base call, which removes the group from the list.
  if (!m_DebuffUI->IsDebuff(group)) return;
  VornActorStatusUI::OnEffectStop(group, key);
  CheckCrowdControl(false);
}

void VornActorCharacterStatusUI::CheckCrowdControl(bool isInit) {
  if (m_DebuffUI->DebuffList.empty()) return m_CrowdControlUI->Clear();
  if (m_CrowdControlUI->Duration > 0) return;  // a running bar is never shortened
  std::optional<DebuffUI::DataDebuff> longest;
  // Copies each entry, so refreshing its timer leaves the list itself unchanged.
  for (DebuffUI::DataDebuff debuff : m_DebuffUI->DebuffList) {
    // On initialisation the timers have just been read from the running effects; later the list's
    // values are out of date and are fetched again.
    if (!isInit) {
      debuff.Timer = m_Actor->ActorStatusEffect().GetEffectTinkerLastTimer(debuff.effectGroup);
    }
    // Compares the time left, not the full length: 3 seconds with 0.5 elapsed beats 5 seconds with
    // 4 elapsed, as 2.5 is more than 1.
    if (!longest || debuff.Duration - debuff.Timer > longest->Duration - longest->Timer) {
      longest = debuff;
    }
  }
  if (!TakesControl(longest->effectGroup)) return;
  m_CrowdControlUI->RunCurrent(longest->Duration, longest->Timer, true);
}

}  // namespace presentation
