/*
 * Fills the details of the chosen monster: preview, description, attributes, skills, locations and
 * dropped materials. ShowDetail looks up the row once and passes it on; if there is none, an id of
 * 0 and a default row go the same way, so every label is written again. Skills and locations are
 * not stored as text but gathered from other tables each time a monster is shown.
 */
#include "ui/progression/book/MonsterCompendiumPanelUI.h"

#include <algorithm>
#include <set>

#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/MapTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "ui/progression/book/DropUI.h"
#include "ui/progression/book/MonsterPreview.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"

namespace ui::book {
namespace {

using data::CharacterMonster;

std::string Decimal(float value) {
  // Zero is written without decimals, other values with two: 1.5 becomes "1.50".
  return value == 0 ? "0" : engine::Format("{0:n2}", value);
}

// Returns the key of the text, such as "MONSTER_MINIBOSS".
template <class Enum>
std::string NameOf(Enum value) {
  // The key is built from the name of the enumerator, so renaming one or adding one also requires
  // a text under the new key.
  return data::LocalizeSystem::Get("MONSTER_" + engine::ToUpper(engine::EnumText(value)));
}

// Puts the separator before every entry but the first: "Cave" and then "Forest" give "Cave /
// Forest".
void Append(std::string& list, const std::string& entry) {
  list += (list.empty() ? "" : " / ") + entry;
}

std::string GetMonsterSkills(const CharacterMonster& monster) {
  std::string skills;
  for (const auto& state : monster.MonsterStates) {
    for (const auto& entry : state->MonsterSkills) {
      const auto level = data::FindRow<data::SkillLevel>(entry->SkillLevelId);
      // A state refers to a level of a skill, and the level refers to the skill. If either row is
      // missing, the entry is left out. A skill that occurs in two states is listed twice, since
      // nothing is merged here.
      const auto skill = level ? data::FindRow<data::Skill>(level->SkillId) : nullptr;
      if (skill) Append(skills, engine::Format("LV.{0} {1}", level->Level, skill->Name));
    }
  }
  return skills;
}

std::string GetMonsterLocations(int32_t monsterId) {
  std::set<std::string> places;  // several maps can share a name
  data::Tables().ForEachRow<data::WorldMap>([&](const auto& map) {
    // One matching spawn point is enough for a map. SpawnKeyValue is compared only after the type
    // and the key, because the same number could otherwise be the id of something else.
    const bool isHome = std::ranges::any_of(map->SpawnPoints, [&](const auto& point) {
      return point->ObjectType == framework::ObjectType::Monster && point->SpawnKey == "id" &&
             point->SpawnKeyValue == monsterId;
    });
    if (isHome) places.insert(map->Name);
  });
  std::string all;
  // The set is sorted, so the places appear in the order of their names and not in that of the
  // table.
  for (const std::string& place : places) Append(all, place);
  return all;
}

}  // namespace

REGISTER_CLASS(MonsterCompendiumPanelUI, "Zarn.Vorn.Layer.StudentBook.MonsterCompendiumPanelUI");

void MonsterCompendiumPanelUI::ShowDetail(const Topic& topic) {
  const auto monster = data::FindRow<CharacterMonster>(topic.SubjectId("Monster"));
  m_Preview->ShowMonster(monster ? monster->Id : 0);
  m_MonsterInfo->Text = monster ? monster->Description : "";
  // The default row overwrites the values of the monster that was shown before.
  SetMonsterAttributes(monster ? *monster : CharacterMonster());
  m_MaterialPool->Show<DropUI>(MaterialsOf(monster ? monster->Id : 0),
                               [](DropUI& cell, const Drop& drop) { cell.ShowMaterial(drop); });
}

void MonsterCompendiumPanelUI::SetMonsterAttributes(const CharacterMonster& monster) {
  m_RankText->Text = NameOf(monster.Type);
  m_HpText->Text = AmountText(monster.Hp);
  m_AtkRangeText->Text = Decimal(monster.AttackRange);
  m_PAtkText->Text = AmountText(monster.PhysicalAttack);
  m_AspdText->Text = Decimal(monster.AttackSpeed);
  m_PDefText->Text = AmountText(monster.PhysicalDefence);
  m_MspdText->Text = Decimal(monster.MoveSpeed);
  m_MAtkText->Text = AmountText(monster.MagicAttack);
  m_ExpText->Text = AmountText(monster.Exp);
  m_MDefText->Text = AmountText(monster.MagicDefence);
  m_DodgeText->Text = Decimal(monster.Dodge);
  m_PenetrationText->Text = AmountText(monster.Penetration);
  m_BehaviorText->Text = NameOf(monster.AggressiveType);
  m_SkillText->Text = GetMonsterSkills(monster);
  m_LocationText->Text = GetMonsterLocations(monster.Id);
}

}  // namespace ui::book
