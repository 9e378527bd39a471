#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace battle::server {

// The weapons that players choose their class by.
class PlayableWeapons {
 public:
  static constexpr int32_t m_DefaultWeapon = 101;

  PlayableWeapons();

  const std::vector<int32_t>& All() const { return m_WeaponList; }
  bool Contains(int32_t weaponId) const { return m_LowerRarityWeaponDict.contains(weaponId); }
  // The weapon of the lowest rarity with the same class and sub class, among this one and those
  // listed before it. Any other weapon is returned unchanged.
  int32_t LowerRarityOf(int32_t weaponId) const;

 private:
  std::vector<int32_t> m_WeaponList;
  std::unordered_map<int32_t, int32_t> m_LowerRarityWeaponDict;
};

}  // namespace battle::server
