/*
 * Fills the class page of the character's sheet with the class, the weapon and two lists of
 * statistics. Compare pairs each value of the weapon with that of the character; one list shows
 * the weapon's values alone, the other adds the difference as a coloured bonus. The sheet's rows
 * and assets are mostly used without a test, so its Load must have returned true.
 */
#include "ui/hud/character/ClassInformationUI.h"

#include "battle/actors/statistics/StaticStatistics.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/hud/character/CharacterSheet.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(ClassUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.ClassUI");
REGISTER_CLASS(ClassInformationUI, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.ClassInformationUI");

namespace {

engine::Ref<engine::Label> LabelOf(const engine::Object& row, const char* name) {
  return row.Find(name)->GetComponent<engine::Label>();
}

// The row needs children named "Icon" and "Value"; those of the full list also need "Name".
void ShowRow(engine::Object& row, const engine::Shared<engine::Sprite>& icon,
             const std::string& value) {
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
  SetText(m_LevelText, Format("{0}{1}", LocalizeSystem::Get("LEVEL"), sheet.Level));
}

// A weapon value of 120 and a bonus of 15.5 give "120" followed by "(+15.5)" in the colour.
std::string FullStatsText(float weaponStats, float equipmentStats, const engine::Color& color,
                          bool isPercent) {
  const char* unit = isPercent ? "%" : "";
  // Two decimals are shown, so a smaller bonus would read as 0 and is left out.
  if (std::fabs(equipmentStats) < 0.005f) return Format("{0:#,##0.##}{1}", weaponStats, unit);
  const auto byte = [](float part) { return int(part * 255 + 0.5f); };
  return Format("{0:#,##0.##}{1} <color=#{2}>({3:+#,##0.##;#,##0.##;0}{4})</color>", weaponStats,
                unit, Format("{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b)),
                equipmentStats, unit);
}

void ClassInformationUI::SetUI(const CharacterSheet& sheet,
                               const battle::StaticStatistics& statistics) {
  m_ClassUI->SetUI(sheet);
  ShowSprite(m_BuffIcon, sheet.ClassObject->PartyIcon);
  SetText(m_BuffDetailText, sheet.Department->Description);
  ShowSprite(m_Weapon, sheet.WeaponObject->ItemSprite);
  ShowSprite(m_Rarity,
             RarityFrame(*sheet.WeaponObject, sheet.Weapon->Rarity, data::ItemFrameType::Normal));
  SetText(m_WeaponText, sheet.Weapon->Name);

  const auto compared = Compare(*sheet.WeaponLevel, statistics);
  ShowWeaponStatistics(compared);
  ShowFullStatistics(compared);
}

// The order is shared with m_StatsSprite and m_FullStatsUI, which are read by the same index, so a
// new or moved entry needs the same change there. Attack speeds of 1.2 and 1.5 become 120 and 150,
// later shown as 120% with a bonus of 30%.
ClassInformationUI::Statistics ClassInformationUI::Compare(const data::EquipmentLevel& weapon,
                                                           const battle::StaticStatistics& all) {
  // The attack speed is a factor and is shown as a percentage. The movement speed is in metres per
  // second.
  return {{{"P_ATK", weapon.PhysicalAttack, all.PhysicalAttack},
           {"M_ATK", weapon.MagicAttack, all.MagicAttack},
           {"P_DEF", weapon.PhysicalDefence, all.PhysicalDefence},
           {"M_DEF", weapon.MagicDefence, all.MagicDefence},
           {"MAX_HP", float(weapon.Hp), float(all.MaxHitPoint)},
           {"MSPD", weapon.MoveSpeed, all.MovementSpeed},
           {"ASPD", weapon.AttackSpeed * 100, all.AttackSpeed * 100, true},
           {"CRI", weapon.CriticalRate, all.CriticalRate, true},
           {"DODGE", weapon.Dodge, all.Dodge, true},
           {"HP_REGEN", weapon.HpRegenRate, all.HitPointRegeneration}}};
}

void ClassInformationUI::ShowWeaponStatistics(const Statistics& statistics) {
  for (const auto& row : m_StatsUI) row->SetActive(false);
  auto row = m_StatsUI.begin();
  for (int i = 0; i < std::ssize(statistics) && row != m_StatsUI.end(); ++i) {
    const Statistic& statistic = statistics[i];
    // A negative value gets no row and the next one moves up, but the icon still goes by i: if
    // value 1 is skipped, value 2 takes row 1 with icon 2. Zero is shown.
    if (statistic.Weapon < 0) continue;
    ShowRow(
        **row++, ElementAt(m_StatsSprite, i),
        Format("{0:+#,##0.##;#,##0.##;0}{1}", statistic.Weapon, statistic.IsPercent ? "%" : ""));
  }
}

void ClassInformationUI::ShowFullStatistics(const Statistics& statistics) {
  for (int i = 0; i < std::ssize(statistics); ++i) {
    const Statistic& statistic = statistics[i];
    const float bonus = statistic.Character - statistic.Weapon;
    // Unlike the weapon's list, each value has its fixed row, so there must be at least as many
    // rows as values.
    engine::Object& row = *m_FullStatsUI.at(i);
    // Colour 0 marks a bonus above zero, colour 1 the rest; for a bonus near zero the colour is
    // not used.
    ShowRow(row, ElementAt(m_StatsSprite, i),
            FullStatsText(statistic.Weapon, bonus, m_ColorStats.at(bonus > 0 ? 0 : 1),
                          statistic.IsPercent));
    SetText(LabelOf(row, "Name"),
            LocalizeSystem::Get(Format("CHARACTER_INFO_STATS_{0}", statistic.Key)));
  }
}

}  // namespace ui
