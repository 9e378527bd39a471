/*
 * Connects a panel to a fighting actor and keeps its hit points, debuffs, status texts and target
 * mark up to date. Setup first copies the actor's present state, then subscribes to its events,
 * and Clear undoes both. The steps in between are virtual, so derived panels add their own parts
 * to the same sequence. Effects feed two outputs: the debuff list, which replaces the name while
 * it has entries, and the text queue, which OnUpdate advances.
 */
#include "presentation/overhead/panels/VornActorStatusUI.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/numbers/NumberColors.h"

namespace presentation {

using data::EffectGroup;
using data::EffectType;

REGISTER_CLASS(VornActorStatusUI, "Zarn.Vorn.Actor.VornActorStatusUI");

void VornActorStatusUI::SetupStatusUI() {
  VornBaseStatusUI::SetupStatusUI();
  m_DebuffUI->Init();
  OnSelected(false);
  // SetUI and AddEvent already run the derived class's overrides here, before the rest of a
  // derived SetupStatusUI.
  SetUI();
  AddEvent();
}

void VornActorStatusUI::Clear() {
  // Must come before the base Clear, which sets m_Actor to null; the handlers could then no longer
  // be removed.
  ResetUI();
  VornBaseStatusUI::Clear();
}

void VornActorStatusUI::SetUI() {
  SetCurrentHp(HitPointRatio());
  SetStatusEffect();
}

void VornActorStatusUI::ResetUI() {
  m_DebuffUI->Clear();
  ClearTextStatus();
  // The actor is null if the panel is cleared while not in use.
  if (m_Actor) RemoveEvent();
}

void VornActorStatusUI::AddEvent() {
  using Self = VornActorStatusUI;
  m_Actor->OnHitPoint.Add(this, &Self::SetCurrentHp);
  m_Actor->OnActorSelected.Add(this, &Self::OnSelected);
  battle::VornActorStatusEffect& statuses = m_Actor->ActorStatusEffect();
  // These two are virtual, so the event reaches a derived panel's override although the base
  // method is named.
  statuses.OnEffectStart.Add(this, &Self::OnEffectStart);
  statuses.OnEffectStop.Add(this, &Self::OnEffectStop);
  statuses.OnShowTextStatus.Add(this, &Self::AddTextStatus);
  statuses.OnClearTextStatus.Add(this, &Self::ClearTextStatus);
}

void VornActorStatusUI::RemoveEvent() {
  m_Actor->OnHitPoint.RemoveAll(this);
  m_Actor->OnActorSelected.RemoveAll(this);
  battle::VornActorStatusEffect& statuses = m_Actor->ActorStatusEffect();
  statuses.OnEffectStart.RemoveAll(this);
  statuses.OnEffectStop.RemoveAll(this);
  statuses.OnShowTextStatus.RemoveAll(this);
  statuses.OnClearTextStatus.RemoveAll(this);
}

void VornActorStatusUI::OnUpdate() {
  if (m_Actor) m_TextStatusQueue.Tick(*m_Actor, engine::Time::Delta());
}

float VornActorStatusUI::HitPointRatio() const {
  const int32_t most = m_Actor->Static().HitPoint;
  // A maximum below 1 gives 0 and avoids the division. Otherwise 30 of 120 gives 0.25, and 130 of
  // 120 is limited to 1.
  return most < 1 ? 0 : engine::Clamp01(float(m_Actor->Dynamic().HitPoint) / float(most));
}

void VornActorStatusUI::OnSelected(bool isSelected) {
  if (m_HighlightRect) m_HighlightRect->SetActive(isSelected);
  for (std::size_t i = 0; i < m_HighlightObjectArray.size(); ++i) {
    // The position in the array is what IsHighlighted uses to tell which bar the highlight belongs
    // to.
    m_HighlightObjectArray[i]->SetActive(isSelected && IsHighlighted(i));
  }
}

bool VornActorStatusUI::IsShownDebuff(const data::Effect& effect) {
  return effect.Type == EffectType::Debuff && effect.Group != EffectGroup::None &&
         effect.Group != EffectGroup::Passive;
}

void VornActorStatusUI::SetStatusEffect() {
  // Dead or incapacitated actors start with no debuffs on the panel, even if some effects are
  // still running.
  const bool isStanding = !m_Actor->GetIsDead() && !m_Actor->GetIsIncapacitated();
  for (const auto& status : m_Actor->ActorStatusEffect().Tinkers()) {
    if (!isStanding || !status->IsRunning() || !IsShownDebuff(*status->RefEffect)) continue;
    m_DebuffUI->AddDebuff(status->RefEffect->Group, status->Duration, status->Timer);
  }
  CheckName();
}

void VornActorStatusUI::OnEffectStart(const engine::Shared<data::Effect>& effect, float duration) {
  // Comes before the filter because a debuff of group None has a text but no entry in the debuff
  // list.
  AddTextStatus(*effect);
  if (!IsShownDebuff(*effect)) return;
  // The effect has only just begun, so its elapsed time is 0.
  m_DebuffUI->AddDebuff(effect->Group, duration, 0);
  CheckName();
}

void VornActorStatusUI::OnEffectStop(EffectGroup group, data::EffectKey) {
  m_DebuffUI->RemoveDebuff(group);
  CheckName();
}

void VornActorStatusUI::AddTextStatus(const data::Effect& effect) {
  // Only ungrouped effects and potions announce their name here. A potion of type Buff, for
  // example, is queued in green, while an effect of type Burn's group is left out.
  if (effect.Group != EffectGroup::None && effect.Group != EffectGroup::Potion) return;
  if (effect.Type == EffectType::None) {
    AddTextStatus({effect.Group, effect.Name, NumberWhite});
  } else if (effect.Type == EffectType::Buff) {
    AddTextStatus({effect.Group, effect.Name, NumberGreen, true, true});
  } else if (effect.Type == EffectType::Debuff) {
    AddTextStatus({effect.Group, effect.Name, NumberRed, false, true});
  }
}

void VornActorStatusUI::AddTextStatus(const battle::StatusText& status) {
  if (m_Actor) m_TextStatusQueue.Add(*m_Actor, status);
}

}  // namespace presentation
