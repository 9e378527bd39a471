#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace battle::server {

// The weapons by which players choose their class.
class PlayableWeapons {
 public:
  static constexpr int32_t m_DefaultWeapon = 101;

  PlayableWeapons();

  const std::vector<int32_t>& All() const { return m_WeaponList; }
  bool Contains(int32_t weaponId) const { return m_LowerRarityWeaponDict.contains(weaponId); }
  // The plainest weapon of the same class and sub class, among this one and those listed before it.
  // Any other weapon stands for itself.
  int32_t LowerRarityOf(int32_t weaponId) const;

 private:
  std::vector<int32_t> m_WeaponList;
  std::unordered_map<int32_t, int32_t> m_LowerRarityWeaponDict;
};

}  // namespace battle::server
