#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

class StatusRules;

// Each department that a party has gives its bonus once to all members, while one of its students
// lives. See CombatSystem for what the operations mean.
class DepartmentBonuses {
 public:
  explicit DepartmentBonuses(StatusRules& statuses) : m_Statuses(statuses) {}

  void ApplyAllPartyDepartmentStatus(VornActorCharacter& actor, bool isIncludeSelf);
  void PerformDepartmentStatus(VornActorCharacter& actor, bool isCancel);

 private:
  StatusRules& m_Statuses;
};

}  // namespace battle
