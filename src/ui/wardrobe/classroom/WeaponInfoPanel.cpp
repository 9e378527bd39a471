#include "ui/wardrobe/classroom/WeaponInfoPanel.h"

#include "battle/actors/Rows.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/wardrobe/classroom/SubClassCard.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;

REGISTER_CLASS(WeaponInfoRow, "Zarn.Vorn.Layer.Classroom.WeaponInfoRow");
REGISTER_CLASS(WeaponInfoPanel, "Zarn.Vorn.Layer.Classroom.WeaponInfoPanel");

void WeaponInfoRow::Show(const data::Equipment& weapon) {
  const auto asset = InventoryHelper::GetItemObject(weapon.AssetPath);
  ShowSprite(Icon, asset ? asset->ItemSprite : nullptr);
  ShowSprite(Frame, InventoryHelper::GetItemRaritySprite(weapon.Rarity));
  SetText(NameText, weapon.Name);
  SetText(DescriptionText, weapon.Description);
  if (weapon.EquipmentLevels.IsNoneOrEmpty()) return SetText(StatsText, "");
  const data::EquipmentLevel& first = *weapon.EquipmentLevels[0];
  const bool isMagic = first.MagicAttack > first.PhysicalAttack;
  SetText(StatsText, engine::Format("{0} <b>{1:n0}</b>   {2} <b>{3:n0}</b>",
                                    LocalizeSystem::Get("CHARACTER_INFO_STATS_MAX_HP"), first.Hp,
                                    LocalizeSystem::Get(isMagic ? "CHARACTER_INFO_STATS_M_ATK"
                                                                : "CHARACTER_INFO_STATS_P_ATK"),
                                    isMagic ? first.MagicAttack : first.PhysicalAttack));
}

void WeaponInfoPanel::Show(data::CharacterClassDepartment department,
                           const ClassCatalogue& classes) {
  const std::vector<int32_t> group = data::GetClassGroup(department);
  const int32_t classId = group.empty() ? 0 : group.front();
  SubClassCard::ShowAll(m_SubClassPanelList, classId, classes);
  std::vector<std::size_t> rowCounts(m_WeaponListList.size());
  battle::Tables().ForEachRow<data::Equipment>([&](const auto& weapon) {
    const auto column = std::size_t(weapon->SubClass - 1);
    if (weapon->SubType != net::EquipmentSubType::Weapon || weapon->CharacterClassId != classId ||
        column >= m_WeaponListList.size()) {
      return;
    }
    engine::Object& list = *m_WeaponListList[column];
    const std::size_t index = rowCounts[column]++;
    if (index == list.ChildCount()) engine::Object::Copy(m_WeaponRow, &list);
    list.Child(index)->SetActive(true);
    list.Child(index)->template GetComponent<WeaponInfoRow>()->Show(*weapon);
  });
  for (std::size_t column = 0; column < m_WeaponListList.size(); ++column) {
    engine::Object& list = *m_WeaponListList[column];
    for (std::size_t i = rowCounts[column]; i < list.ChildCount(); ++i)
      list.Child(i)->SetActive(false);
  }
}

}  // namespace ui
