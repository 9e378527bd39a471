#include "ui/hud/character/ClassInformationUI.h"

#include "battle/actors/statistics/StaticStatistics.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/hud/Catalogue.h"
#include "ui/hud/character/CharacterSheet.h"
#include "ui/widgets/Elements.h"
#include "engine/reflect/Describe.h"

namespace ui {

using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(ClassUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.ClassUI");
REGISTER_CLASS(ClassInformationUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.ClassInformationUI");

namespace {

engine::Ref<engine::Label> LabelOf(const engine::Object& row, const char* name) {
  return row.Find(name)->GetComponent<engine::Label>();
}

void ShowRow(engine::Object& row, const engine::Shared<engine::Sprite>& icon, const std::string& value) {
  row.SetActive(true);
  ShowSprite(row.Find("Icon")->GetComponent<engine::Image>(), icon);
  SetText(LabelOf(row, "Value"), value);
}

}  // namespace

void ClassUI::SetUI(const CharacterSheet& sheet) {
  ShowSprite(m_ClassIcon, sheet.ClassObject->BigClassIconWithBg);
  ShowSprite(m_SubClassIcon, sheet.SubClassSprite());
  SetText(m_ClassText, sheet.Class->Name);
  SetText(m_SubClassText, sheet.SubClass ? sheet.SubClass->Name : "");
  SetText(m_LevelText, Format("{0} {1}", LocalizeSystem::Get("LEVEL"), sheet.Level));
}

std::string FullStatsText(float weaponStats, float equipmentStats, const engine::Color& color, bool isPercent) {
  const char* unit = isPercent ? "%" : "";
  if (std::fabs(equipmentStats) < 0.005f) return Format("{0:#,##0.##}{1}", weaponStats, unit);
  const auto byte = [](float part) { return int(part * 255 + 0.5f); };
  return Format("{0:#,##0.##}{1} <color=#{2}>({3:+#,##0.##;#,##0.##;0}{4})</color>", weaponStats, unit,
                Format("{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b)), equipmentStats, unit);
}

void ClassInformationUI::SetUI(const CharacterSheet& sheet, const battle::StaticStatistics& statistics) {
  m_ClassUI->SetUI(sheet);
  ShowSprite(m_BuffIcon, sheet.ClassObject->PartyIcon);
  SetText(m_BuffDetailText, sheet.Department->Description);
  ShowSprite(m_Weapon, sheet.WeaponObject->ItemSprite);
  ShowSprite(m_Rarity, RarityFrame(*sheet.WeaponObject, sheet.Weapon->Rarity, data::ItemFrameType::Normal));
  SetText(m_WeaponText, sheet.Weapon->Name);

  const data::EquipmentLevel& weapon = *sheet.WeaponLevel;
  const struct {
    const char* Key;
    float Weapon;
    float Character;
    bool IsPercent = false;
  } rows[] = {{"P_ATK", weapon.PhysicalAttack, statistics.PhysicalAttack},
              {"M_ATK", weapon.MagicAttack, statistics.MagicAttack},
              {"P_DEF", weapon.PhysicalDefence, statistics.PhysicalDefence},
              {"M_DEF", weapon.MagicDefence, statistics.MagicDefence},
              {"MAX_HP", float(weapon.Hp), float(statistics.MaxHitPoint)},
              {"MSPD", weapon.MoveSpeed, statistics.MovementSpeed, true},
              {"ASPD", weapon.AttackSpeed, statistics.AttackSpeed, true},
              {"CRI", weapon.CriticalRate, statistics.CriticalRate, true},
              {"DODGE", weapon.Dodge, statistics.Dodge, true},
              {"HP_REGEN", weapon.HpRegenRate, statistics.HitPointRegeneration, true}};
  for (const auto& row : m_StatsUI) row->SetActive(false);
  std::size_t nextFree = 0;
  for (int i = 0; i < std::ssize(rows); ++i) {
    const auto& row = rows[i];
    const auto icon = ElementAt(m_StatsSprite, i);
    if (row.Weapon >= 0 && nextFree < m_StatsUI.size()) ShowRow(*m_StatsUI[nextFree++], icon, Format("{0:+#,##0.##;#,##0.##;0}", row.Weapon));
    const float bonus = row.Character - row.Weapon;
    ShowRow(*m_FullStatsUI.at(i), icon, FullStatsText(row.Weapon, bonus, m_ColorStats.at(bonus > 0 ? 0 : 1), row.IsPercent));
    SetText(LabelOf(*m_FullStatsUI[i], "Name"), LocalizeSystem::Get(std::string("CHARACTER_INFO_STATS_") + row.Key));
  }
}

}  // namespace ui
