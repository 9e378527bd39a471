#pragma once

#include <optional>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/state/EquipmentSkills.h"

namespace data {
struct Equipment;
}
namespace net {
struct InventoryData;
}

namespace battle {

// Turns what a character wears into its statistics and skills. The weapon determines the class.
class Loadout {
 public:
  explicit Loadout(VornActorCharacter& character) : m_Character(character) {}

  void ApplyStatistics(const data::Equipment& equipment, bool isCalculatedStatistic);
  // Another weapon ends a running charge. With isUpdateSkills, as after a level-up, cooldowns,
  // combos and the charge are kept.
  void ApplySkills(const data::Equipment& equipment, bool isUpdateSkills,
                   bool isCalculatedStatistic);
  void Remove(const data::Equipment& equipment);
  void ApplyCards(const net::InventoryData& inventory);
  void SetModel(const data::Equipment& weapon);
  int32_t GetSkillLevel(int32_t classId, int32_t skillId) const;

 private:
  void JoinClassOf(const data::Equipment& weapon);
  SkillLevels SkillsOf(const data::Equipment& equipment) const;
  void CreateUseRecord(int32_t skillId, int32_t level, net::EquipmentSubType subType);
  // None for a skill that the department's tree does not list.
  std::optional<int32_t> LearnedLevel(int32_t departmentId, int32_t skillId) const;

  VornActorCharacter& m_Character;
};

}  // namespace battle
