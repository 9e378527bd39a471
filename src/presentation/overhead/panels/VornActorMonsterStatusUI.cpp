/*
 * Adds a monster's name, level and boss badge to the fighter's panel each time SetUI runs.
 */
#include "presentation/overhead/panels/VornActorMonsterStatusUI.h"

#include "battle/actors/VornActorMonster.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using data::CharacterMonsterType;

REGISTER_CLASS(VornActorMonsterStatusUI, "Zarn.Vorn.Actor.VornActorMonsterStatusUI");

void VornActorMonsterStatusUI::SetUI() {
  VornActorStatusUI::SetUI();
  const battle::VornActorMonster& monster = *m_Actor->AsMonster();
  SetName(monster.MonsterName());
  m_LevelText->Text = std::to_string(monster.Level());
  SetMonsterIcon(monster.MonsterType);
}

void VornActorMonsterStatusUI::SetMonsterIcon(CharacterMonsterType type) {
  const bool isBoss = type == CharacterMonsterType::Boss;
  const bool hasBadge = isBoss || type == CharacterMonsterType::MiniBoss;
  // Needs two sprites in the list, since at() throws when the index is out of range. Other
  // monsters keep the old sprite, which does no harm because the icon is switched off below.
  if (hasBadge) m_MonsterIcon->Sprite = m_IconSprite.at(isBoss ? 0 : 1);
  m_MonsterIcon->GetObject().SetActive(hasBadge);
}

}  // namespace presentation
