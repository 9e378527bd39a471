#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "data/tables/ProgressionTables.h"
#include "data/tables/SkillTables.h"
#include "engine/reflect/Enum.h"

namespace data {

// The clubs. Each has several classes with their skill trees. The names in capitals are text keys.
ENUM(CharacterClassDepartment, int32_t, Chivalry = 1, Accuracy, Deception, Commerce, Devotion,
     Wizardry, Novice);

// The rules of the classroom's tables, shared by the screen that offers skills and the lobby that
// grants them.

// The player whom the conditions of a skill tree are checked for.
struct Student {
  int32_t AccountLevel = 0;
  std::function<int32_t(int32_t skillId)> LevelOf;  // -1 for a skill that the student does not have
};

// The conditions that apply from one level of a node's skill upwards.
struct SkillGate {
  int32_t SkillLevel = 0;
  std::vector<engine::Shared<SkillTreeCondition>> Conditions;
};

// The classes of a club, in the order in which their trees are shown.
std::vector<int32_t> GetClassGroup(CharacterClassDepartment department);

// The total of skill points that an account has received in each club up to this level.
int32_t CalculateMaxSp(int32_t accountLevel,
                       const std::vector<engine::Shared<AccountProgression>>& levels,
                       const std::vector<engine::Shared<ProgressionBenefit>>& benefits);
// The cost of raising the skill to this level from the level below.
int32_t GetSkillLevelSp(const Skill& skill, int32_t level);

// Sorted by where the node's conditions first mention each level.
std::vector<SkillGate> GatesOf(const SkillTree& node);
bool IsMet(const SkillTreeCondition& condition, const Student& student);
// Evaluates the conditions from first to last, and combines each with the result so far. Account
// levels are always combined with And, skills with the operation of the node.
bool CompareSkillTreeCondition(const SkillGate& gate, SkillOperationType operation,
                               const Student& student);
// Whether the student may learn this level. If all conditions start at a higher level, the lower
// ones cannot be learned either.
bool CheckSkillLvAvailable(const SkillTree& node, const Skill& skill, int32_t level,
                           const Student& student);

}  // namespace data
