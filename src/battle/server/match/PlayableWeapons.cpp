/*
 * Goes through the equipment table once and remembers, for each weapon, the plainest one of its
 * class and sub class found so far.
 */
#include "battle/server/match/PlayableWeapons.h"

#include <map>

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"

namespace battle::server {

PlayableWeapons::PlayableWeapons() {
  std::map<std::pair<int32_t, int32_t>, engine::Shared<data::Equipment>> plainest;
  data::Tables().ForEachRow<data::Equipment>([&](const engine::Shared<data::Equipment>& weapon) {
    if (weapon->SubType != net::EquipmentSubType::Weapon) return;
    auto& known = plainest[{weapon->CharacterClassId, weapon->SubClass}];
    // On equal rarity the earlier row stays. Rows of one kind with the rarities 3, 1, 2 map to the
    // first, the second and the second.
    if (!known || weapon->Rarity < known->Rarity) known = weapon;
    m_WeaponList.push_back(weapon->Id);
    m_LowerRarityWeaponDict[weapon->Id] = known->Id;
  });
}

int32_t PlayableWeapons::LowerRarityOf(int32_t weaponId) const {
  const auto found = m_LowerRarityWeaponDict.find(weaponId);
  return found == m_LowerRarityWeaponDict.end() ? weaponId : found->second;
}

}  // namespace battle::server
