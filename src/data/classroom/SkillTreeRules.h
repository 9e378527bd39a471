#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "data/tables/ProgressionTables.h"
#include "data/tables/SkillTables.h"
#include "engine/reflect/Enum.h"

namespace data {

// The clubs, which own classes and their skill trees. In capitals, the names are text keys.
ENUM(CharacterClassDepartment, int32_t, Chivalry = 1, Accuracy, Deception, Commerce, Devotion,
     Wizardry, Novice);

// What the tables of the classroom mean, for the screen that offers skills and for whoever grants
// them.

// Whom the conditions of a skill tree are about.
struct Student {
  int32_t AccountLevel = 0;
  std::function<int32_t(int32_t skillId)> LevelOf;  // -1 for a skill that the student lacks
};

// The conditions that hold from one level of a node's skill on.
struct SkillGate {
  int32_t SkillLevel = 0;
  std::vector<engine::Shared<SkillTreeCondition>> Conditions;
};

// The classes of a club, whose trees are shown in this order.
std::vector<int32_t> GetClassGroup(CharacterClassDepartment department);

// The skill points that an account has been given in each club by the time of that level.
int32_t CalculateMaxSp(int32_t accountLevel,
                       const std::vector<engine::Shared<AccountProgression>>& levels,
                       const std::vector<engine::Shared<ProgressionBenefit>>& benefits);
// What the step to that level costs, from the one below it.
int32_t GetSkillLevelSp(const Skill& skill, int32_t level);

// In the order in which the node's conditions first name their levels.
std::vector<SkillGate> GatesOf(const SkillTree& node);
bool IsMet(const SkillTreeCondition& condition, const Student& student);
// From the first condition to the last, each joining what those before it gave. Account levels
// always join with And, skills as the node says.
bool CompareSkillTreeCondition(const SkillGate& gate, SkillOperationType operation,
                               const Student& student);
// Whether a level may be learned. Conditions that all begin higher close the levels below them.
bool CheckSkillLvAvailable(const SkillTree& node, const Skill& skill, int32_t level,
                           const Student& student);

}  // namespace data
