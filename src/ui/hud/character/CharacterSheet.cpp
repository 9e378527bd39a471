/*
 * Gathers the table rows and assets for a weapon and keeps them until another weapon id is asked
 * for, so a change of level only searches the level rows.
 */
#include "ui/hud/character/CharacterSheet.h"

#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

bool CharacterSheet::Load(int32_t weaponId, int32_t level) {
  if (!Weapon || Weapon->Id != weaponId) {
    *this = {.Weapon = FindRow<data::Equipment>(weaponId)};
    Class = Weapon ? FindRow<data::CharacterClass>(Weapon->CharacterClassId) : nullptr;
    if (!Class) return false;
    Department = FindRow<data::CharacterDepartment>(Class->DepartmentId);
    // The subclass counts from 1, the list from 0. Load can succeed without one.
    SubClass = ElementAt(Class->CharacterSubclassList.Items(), int(Weapon->SubClass) - 1);
    ClassObject = ClassOfWeapon(weaponId);
    WeaponObject = FindAsset<data::Equipment, data::VornActorItemObject>(weaponId);
  }
  Level = level;
  // Above the last level in the table, the last row counts.
  for (const auto& row : Weapon->EquipmentLevels) {
    // Keeps the last match, so the rows must ascend: with levels 1, 5 and 10, level 7 takes row 5.
    // Levels below 1 count as 1.
    if (row->Level <= std::max(level, 1)) WeaponLevel = row;
  }
  return WeaponLevel && Department && ClassObject && WeaponObject;
}

engine::Shared<engine::Sprite> CharacterSheet::SubClassSprite() const {
  return ElementAt(ClassObject->SubClassIconList, int(Weapon->SubClass) - 1).SubClassSprite;
}

}  // namespace ui
