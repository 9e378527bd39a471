/*
 * Shows a summoned actor's name and colours its bar by party. SetUI does not choose the colour, so
 * SetCurrentTypeHp has to be called separately.
 */
#include "presentation/overhead/panels/VornActorSummonStatusUI.h"

#include "battle/actors/VornActorMonster.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/panels/HealthUI.h"

namespace presentation {

REGISTER_CLASS(VornActorSummonStatusUI, "Zarn.Vorn.Actor.VornActorSummonStatusUI");

void VornActorSummonStatusUI::SetUI() {
  VornActorStatusUI::SetUI();
  SetName(m_Actor->AsMonster()->MonsterName());
}

void VornActorSummonStatusUI::SetCurrentTypeHp(int32_t selfPartyId) {
  // There are two outcomes only: any party other than the given one counts as Enemy.
  const bool isOwn = selfPartyId == m_Actor->PartyId();
  m_HpUI.As<HealthUI>()->SetCurrentType(isOwn ? HealthUI::Own : HealthUI::Enemy);
}

}  // namespace presentation
