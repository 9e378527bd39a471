#include "battle/server/match/PlayableWeapons.h"

#include <map>

#include "battle/actors/Rows.h"
#include "data/tables/ItemTables.h"

namespace battle::server {

constexpr int32_t LastWeapon = 137;

PlayableWeapons::PlayableWeapons() {
  std::map<std::pair<int32_t, int32_t>, engine::Shared<data::Equipment>> plainest;
  for (int32_t id = m_DefaultWeapon; id <= LastWeapon; ++id) {
    const auto weapon = FindRow<data::Equipment>(id);
    if (!weapon) continue;
    auto& known = plainest[{weapon->CharacterClassId, weapon->SubClass}];
    if (!known || weapon->Rarity < known->Rarity) known = weapon;
    m_WeaponList.push_back(id);
    m_LowerRarityWeaponDict[id] = known->Id;
  }
}

int32_t PlayableWeapons::LowerRarityOf(int32_t weaponId) const {
  const auto found = m_LowerRarityWeaponDict.find(weaponId);
  return found == m_LowerRarityWeaponDict.end() ? weaponId : found->second;
}

}  // namespace battle::server
