/*
 * Declares the monster page, which adds a preview, a list of drops and a label for each attribute
 * to the common collection page. The base class calls ShowDetail when it draws a chosen topic, and
 * that passes the row of the monster on to SetMonsterAttributes.
 */
#pragma once

#include "ui/progression/book/CollectionPage.h"

namespace data {
struct CharacterMonster;
}

namespace ui::book {

class MonsterPreview;

// The monsters with their look, their abilities and their drops.
class MonsterCompendiumPanelUI : public CollectionPage {
 public:
  // A new label has to be added here as well as to the members below, and filled in
  // SetMonsterAttributes.
  FIELDS(BASE(CollectionPage), m_Preview, m_MonsterInfo, m_MaterialPool, m_RankText, m_HpText,
         m_AtkRangeText, m_PAtkText, m_AspdText, m_PDefText, m_MspdText, m_MAtkText, m_ExpText,
         m_MDefText, m_DodgeText, m_PenetrationText, m_BehaviorText, m_SkillText, m_LocationText)

 protected:
  void ShowDetail(const Topic& topic) override;

 private:
  // Writes all attribute labels from one row. It takes a reference, so the caller has to supply a
  // default row if the monster is unknown.
  void SetMonsterAttributes(const data::CharacterMonster& monster);

  engine::Ref<MonsterPreview> m_Preview;
  engine::Ref<engine::Label> m_MonsterInfo;
  engine::Ref<CellList> m_MaterialPool;
  engine::Ref<engine::Label> m_RankText;
  engine::Ref<engine::Label> m_HpText;
  engine::Ref<engine::Label> m_AtkRangeText;
  engine::Ref<engine::Label> m_PAtkText;
  engine::Ref<engine::Label> m_AspdText;
  engine::Ref<engine::Label> m_PDefText;
  engine::Ref<engine::Label> m_MspdText;
  engine::Ref<engine::Label> m_MAtkText;
  engine::Ref<engine::Label> m_ExpText;
  engine::Ref<engine::Label> m_MDefText;
  engine::Ref<engine::Label> m_DodgeText;
  engine::Ref<engine::Label> m_PenetrationText;
  engine::Ref<engine::Label> m_BehaviorText;
  engine::Ref<engine::Label> m_SkillText;
  engine::Ref<engine::Label> m_LocationText;
};

}  // namespace ui::book
