/*
 * Works out whether an actor is drawn on this machine from its two state flags and the carried
 * flag, and switches its child objects off and on to match. A changed flag leads to
 * ShowOrHideBody, which keeps in m_Hidden what it switched off. On the server only the state flags
 * and the bush count change, and no body is touched.
 */
#include "battle/actors/Concealment.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/state/VornActorSkill.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

void Concealment::SetHidingInHidingArea(bool isHiding) {
  m_HidingColliderCount = std::max(m_HidingColliderCount + (isHiding ? 1 : -1), 0);
  // Bushes may overlap: leaving one of two lowers the count from 2 to 1, and the actor stays
  // hidden.
  if (!isHiding && m_HidingColliderCount > 0) return;
  SetHiding(isHiding);
  if (!framework::AppliesRules()) return;
  m_Actor.ActorSkill().ActorSkillAutoCast().TriggerSkill(
      isHiding ? data::SkillConditionType::InHidingArea : data::SkillConditionType::OffHidingArea);
}

void Concealment::SetHiding(bool isHiding) {
  m_Actor.Dynamic().IsHiding = isHiding;
  Reevaluate();
}

void Concealment::SetInvisibility(bool isInvisibility) {
  m_Actor.Dynamic().IsInvisibility = isInvisibility;
  Reevaluate();
}

void Concealment::SetActiveHiding(bool isHiding) {
  if (framework::IsServer()) return;
  m_IsCarried = isHiding;
  ShowOrHideBody();
}

void Concealment::Reset() {
  m_HidingColliderCount = 0;
  m_IsCarried = false;
  SetHiding(false);
}

void Concealment::Reevaluate() {
  if (framework::IsServer()) return;
  const bool isHidden = m_Actor.Dynamic().IsHiding || m_Actor.Dynamic().IsInvisibility;
  m_IsConcealed = isHidden && !IsSeenWhenHidden();
  ShowOrHideBody();
  m_Actor.OnHidingLook(isHidden || m_HidingColliderCount > 0);
  m_Actor.OnInvisible(&m_Actor, isHidden);
}

bool Concealment::IsSeenWhenHidden() const {
  return IsObserving() ||
         ObjectManager::IsTargetType(&m_Actor, LocalCharacter(), data::TargetType::SelfAllies);
}

void Concealment::ShowOrHideBody() {
  const bool isVisible = !m_IsConcealed && !m_IsCarried;
  m_Actor.Dynamic().IsVisible = isVisible;
  if (isVisible) {
    // The list is emptied before anything is switched on, and a child that has since moved to
    // another parent is left alone.
    for (const auto& [child, parent] : std::exchange(m_Hidden, {})) {
      if (child && child->Parent() == parent) child->SetActive(true);
    }
    return;
  }
  HideChildren(m_Actor.GetObject());
  if (const Ref<engine::Object> cart = m_Actor.Equip().GetEquipItem("Cart")) HideChildren(*cart);
}

void Concealment::HideChildren(engine::Object& parent) {
  // A copy, because an effect that is switched off may leave its parent.
  const Scratch<Ref<engine::Object>> children(parent.Children());
  for (const Ref<engine::Object>& child : children) {
    // While the actor stays hidden, a repeated call catches only children that were added or
    // switched on since the last one.
    if (!child || !child->IsActive()) continue;
    m_Hidden.emplace_back(child, &parent);
    child->SetActive(false);
  }
}

}  // namespace battle
