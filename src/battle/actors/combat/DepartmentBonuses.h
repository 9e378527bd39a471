#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

class StatusRules;

// Each department in a party gives one bonus to all members, as long as a member of that department
// is alive. CombatSystem explains the operations.
class DepartmentBonuses {
 public:
  explicit DepartmentBonuses(StatusRules& statuses) : m_Statuses(statuses) {}

  void ApplyAllPartyDepartmentStatus(VornActorCharacter& actor, bool isIncludeSelf);
  void PerformDepartmentStatus(VornActorCharacter& actor, bool isCancel);

 private:
  StatusRules& m_Statuses;
};

}  // namespace battle
