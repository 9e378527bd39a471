/*
 * Works out which skill levels a student may learn and how many skill points an account has
 * earned. CheckSkillLvAvailable groups a node's conditions with GatesOf, and
 * CompareSkillTreeCondition combines the IsMet results within each gate that applies. The
 * functions keep no state and read only the rows and the Student they are given.
 */
#include "data/classroom/SkillTreeRules.h"

#include <algorithm>
#include <map>

namespace data {

using engine::Shared;

std::vector<int32_t> GetClassGroup(CharacterClassDepartment department) {
  switch (department) {
    case CharacterClassDepartment::Chivalry:
      return {1, 24, 25};
    case CharacterClassDepartment::Accuracy:
      return {4, 26, 27};
    case CharacterClassDepartment::Deception:
      return {14, 29, 30};
    case CharacterClassDepartment::Commerce:
      return {15, 31, 32};
    case CharacterClassDepartment::Devotion:
      return {3, 33, 34};
    case CharacterClassDepartment::Wizardry:
      return {2, 35, 36};
    case CharacterClassDepartment::Novice:
      return {5};
  }
  return {};
}

int32_t CalculateMaxSp(int32_t accountLevel, const std::vector<Shared<AccountProgression>>& levels,
                       const std::vector<Shared<ProgressionBenefit>>& benefits) {
  // Summed first, since one progression row can have several benefits.
  std::map<int32_t, int32_t> pointsByProgression;
  for (const auto& benefit : benefits) {
    if (benefit->UnlockObject == ProgressionBenefitObject::SkillPoint)
      pointsByProgression[benefit->AccountProgrssionId] += benefit->UnlockObjectValue;
  }
  int32_t points = 0;
  for (const auto& row : levels) {
    // An id without skill points adds 0. If levels 1, 2 and 3 give 1, 3 and 5 points, account
    // level 2 has 4.
    if (row->Level <= accountLevel) points += pointsByProgression[row->Id];
  }
  return points;
}

int32_t GetSkillLevelSp(const Skill& skill, int32_t level) {
  const auto row = skill.GetSkillLevelData(level);
  // A level without a row also costs 0, so 0 does not prove that the level exists.
  return row ? row->SkillPoint : 0;
}

std::vector<SkillGate> GatesOf(const SkillTree& node) {
  std::vector<SkillGate> gates;
  if (!node.SkillTreeConditionList) return gates;
  for (const auto& condition : node.SkillTreeConditionList) {
    auto gate = std::ranges::find(gates, condition->SkillLevel, &SkillGate::SkillLevel);
    // Takes the iterator from insert, because growing the vector can invalidate the old one.
    // Conditions for levels 3, 1, 3 give gate 3 with two conditions, then gate 1.
    if (gate == gates.end()) gate = gates.insert(gate, {condition->SkillLevel, {}});
    gate->Conditions.push_back(condition);
  }
  return gates;
}

bool IsMet(const SkillTreeCondition& condition, const Student& student) {
  switch (condition.Condition) {
    case SkillTreeConditionType::AccoutId:
      return student.AccountLevel >= condition.ConditionValue;
    case SkillTreeConditionType::SkillId:
      // A missing skill has level -1, so it fails even a required level of 0.
      return student.LevelOf(condition.ConditionValue) >= condition.ConditionSubValue;
  }
  return false;
}

bool CompareSkillTreeCondition(const SkillGate& gate, SkillOperationType operation,
                               const Student& student) {
  if (gate.Conditions.empty()) return false;
  // The first result starts the chain whatever its kind. With Or, a failed skill, a met skill and
  // a failed account level give (false or true) and false, which is false.
  bool result = IsMet(*gate.Conditions.front(), student);
  for (std::size_t i = 1; i < gate.Conditions.size(); ++i) {
    const SkillTreeCondition& condition = *gate.Conditions[i];
    const bool isMet = IsMet(condition, student);
    const bool isChoice = condition.Condition == SkillTreeConditionType::SkillId &&
                          operation == SkillOperationType::Or;
    result = isChoice ? result || isMet : result && isMet;
  }
  return result;
}

bool CheckSkillLvAvailable(const SkillTree& node, const Skill& skill, int32_t level,
                           const Student& student) {
  if (level > skill.SkillLevelList.Count()) return false;
  std::vector<SkillGate> gates = GatesOf(node);
  // Must precede the erasing: a node without conditions is open, but one whose conditions all
  // start higher is closed.
  if (gates.empty()) return true;
  // With gates at 1 and 3, level 2 needs only the first, and level 3 needs both.
  std::erase_if(gates, [level](const SkillGate& gate) { return gate.SkillLevel > level; });
  return !gates.empty() && std::ranges::all_of(gates, [&](const SkillGate& gate) {
    return CompareSkillTreeCondition(gate, node.SkillOperation, student);
  });
}

}  // namespace data
