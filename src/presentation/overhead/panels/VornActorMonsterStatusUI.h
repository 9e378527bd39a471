#pragma once

#include "data/tables/CharacterTables.h"
#include "presentation/overhead/panels/VornActorStatusUI.h"

namespace presentation {

// The panel of a monster, with its level and a badge for bosses.
class VornActorMonsterStatusUI : public VornActorStatusUI {
 public:
  void SetMonsterIcon(data::CharacterMonsterType type);

  engine::Ref<engine::Label> m_LevelText;
  engine::Ref<engine::Image> m_MonsterIcon;
  std::vector<engine::Shared<engine::Sprite>> m_IconSprite;  // boss, mini-boss
  FIELDS(BASE(VornActorStatusUI), m_LevelText, m_MonsterIcon, m_IconSprite)

 protected:
  void SetUI() override;
};

}  // namespace presentation
