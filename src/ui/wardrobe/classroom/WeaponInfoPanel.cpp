/*
 * Lists the weapons of a club's class, with one column for each sub-class. Show picks the class,
 * fills the sub-class cards and then goes through the columns: it collects the matching rows of
 * the equipment table and passes them to Fill, which reuses or copies the row objects. The skill
 * icons of a column come from its first weapon alone. m_SkillListList needs an entry for each one
 * in m_WeaponListList, because both are read with the same index.
 */
#include "ui/wardrobe/classroom/WeaponInfoPanel.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/wardrobe/classroom/SubClassCard.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;

namespace {

using SkillRows = std::vector<engine::Shared<data::Skill>>;

// Shows one copy of the template per entry and hides the copies that are left over.
template <class Part, class Entries, class Show>
void Fill(engine::Object& list, const engine::Ref<engine::Object>& model, const Entries& entries,
          Show show) {
  while (list.ChildCount() < entries.size()) engine::Object::Copy(model, &list);
  // Copies are not removed, so a later call with fewer entries finds children left over. With 5
  // children and 3 entries, children 0 to 2 are filled, and 3 and 4 are hidden. A child that gets
  // an entry must carry a Part.
  for (std::size_t i = 0; i < list.ChildCount(); ++i) {
    list.Child(i)->SetActive(i < entries.size());
    if (i < entries.size()) show(*list.Child(i)->template GetComponent<Part>(), entries[i]);
  }
}

}  // namespace

REGISTER_CLASS(WeaponInfoRow, "Zarn.Vorn.Layer.Classroom.WeaponInfoRow");
REGISTER_CLASS(WeaponInfoPanel, "Zarn.Vorn.Layer.Classroom.WeaponInfoPanel");

void WeaponInfoRow::Show(const data::Equipment& weapon) {
  const auto asset = InventoryHelper::GetItemObject(weapon.AssetPath);
  ShowSprite(Icon, asset ? asset->ItemSprite : nullptr);
  ShowSprite(Frame, InventoryHelper::GetItemRaritySprite(weapon.Rarity));
  SetText(NameText, weapon.Name);
  SetText(DescriptionText, weapon.Description);
  // Without levels there are no numbers to show. The text is cleared because the row may have
  // shown another weapon before.
  if (weapon.EquipmentLevels.IsNoneOrEmpty()) return SetText(StatsText, "");
  const data::EquipmentLevel& first = *weapon.EquipmentLevels[0];
  // Only the larger attack value is shown: 120 magic against 80 physical gives the magic label and
  // 120. Equal values count as physical.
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
  // Only the first class of the group is used, and 0 takes its place if the group is empty.
  const int32_t classId = group.empty() ? 0 : group.front();
  SubClassCard::ShowAll(m_SubClassPanelList, classId, classes);
  for (std::size_t column = 0; column < m_WeaponListList.size(); ++column) {
    std::vector<engine::Shared<data::Equipment>> weapons;
    data::Tables().ForEachRow<data::Equipment>([&](const auto& row) {
      const bool isWeapon = row->SubType == net::EquipmentSubType::Weapon;
      // Columns count from 0 and sub-classes from 1, so column 0 takes the weapons with SubClass
      // 1.
      if (isWeapon && row->CharacterClassId == classId && row->SubClass == int(column) + 1)
        weapons.push_back(row);
    });
    Fill<WeaponInfoRow>(*m_WeaponListList[column], m_WeaponRow, weapons,
                        [](WeaponInfoRow& row, const auto& weapon) { row.Show(*weapon); });
    // A column without weapons passes an empty list, which hides the icons left from the club
    // shown before.
    const auto skills = weapons.empty() ? SkillRows() : weapons.front()->Skills.Items();
    Fill<engine::Image>(*m_SkillListList[column], m_SkillIcon, skills,
                        [](engine::Image& icon, const auto& skill) {
                          const auto asset = battle::VornSkillManager::GetSkillObject(skill->Id);
                          icon.Sprite = asset ? asset->SkillIcon : nullptr;
                        });
  }
}

}  // namespace ui
