/*
 * Checks which levels of a skill a student may learn, and how many skill points an account level
 * brings. For the first part, each case describes a tree node and a student, and the test collects
 * every level that CheckSkillLvAvailable accepts and compares the list as a whole. For the second
 * part, small tables of account levels and benefits are summed by CalculateMaxSp.
 */
#include "data/classroom/SkillTreeRules.h"

#include <gtest/gtest.h>

#include <map>

namespace data {
namespace {

using engine::New;
using engine::Shared;
using Type = SkillTreeConditionType;

// Own is the skill that the node itself teaches. The other two serve as skills that conditions ask
// for.
constexpr int32_t Lunge = 1, Guard = 2, Own = 3;

struct Condition {
  // The condition applies from this level of the node's skill upwards, not to this level alone.
  int32_t SkillLevel;
  Type Kind;
  int32_t Value;
  int32_t SubValue = 0;
};

// Conditions keep the order in which they are given. That matters, because under Or the same two
// conditions can give different answers when they are swapped.
SkillTree NodeWith(SkillOperationType operation, const std::vector<Condition>& conditions) {
  SkillTree node;
  node.SkillId = Own;
  node.SkillOperation = operation;
  for (const Condition& condition : conditions) {
    const auto row = New<SkillTreeCondition>();
    row->SkillLevel = condition.SkillLevel;
    row->Condition = condition.Kind;
    row->ConditionValue = condition.Value;
    row->ConditionSubValue = condition.SubValue;
    node.SkillTreeConditionList.Add(row);
  }
  return node;
}

// Returns a skill with five levels. Each costs as many points as its number.
Skill SkillOfFive() {
  Skill skill;
  for (int32_t level = 1; level <= 5; ++level) {
    const auto row = New<SkillLevel>();
    row->Level = row->SkillPoint = level;
    skill.SkillLevelList.Add(row);
  }
  return skill;
}

struct Case {
  const char* Name;
  SkillOperationType Operation;
  std::vector<Condition> Conditions;
  int32_t AccountLevel;
  // The level the student has reached in Lunge. Every other skill is reported as -1, so a
  // condition on Guard fails in all cases.
  int32_t LungeLevel;
  std::vector<int32_t> Open;  // levels that can be learnt
};

class SkillTreeRulesTest : public testing::TestWithParam<Case> {};

TEST_P(SkillTreeRulesTest, OpensTheLevelsWhoseConditionsHold) {
  const Case& each = GetParam();
  const SkillTree node = NodeWith(each.Operation, each.Conditions);
  const Student student{each.AccountLevel,
                        [&](int32_t skillId) { return skillId == Lunge ? each.LungeLevel : -1; }};
  std::vector<int32_t> open;
  // Level 6 lies above the five rows of the skill and must stay closed even when no condition
  // stands against it.
  for (int32_t level = 1; level <= 6; ++level) {
    if (CheckSkillLvAvailable(node, SkillOfFive(), level, student)) open.push_back(level);
  }
  EXPECT_EQ(open, each.Open);
}

// From level 1 on, Lunge must have reached level 2.
const Condition LungeAtTwo{1, Type::SkillId, Lunge, 2};
const Condition AccountAtTen{1, Type::AccoutId, 10};

// In LaterConditionsAddToEarlierOnes, Lunge at 2 opens level 1 and up, but from level 3 the
// account needs level 10 and has 9, so 1 and 2 remain. Levels below the first condition are
// closed: with one condition at level 3, the open levels are 3, 4 and 5. Under Or with account
// level 5, skill before account opens nothing, while account before skill opens all five.
INSTANTIATE_TEST_SUITE_P(
    Trees, SkillTreeRulesTest,
    testing::Values(Case{"NoConditions", SkillOperationType::And, {}, 1, 0, {1, 2, 3, 4, 5}},
                    Case{"LaterConditionsAddToEarlierOnes",
                         SkillOperationType::And,
                         {LungeAtTwo, {3, Type::AccoutId, 10}},
                         9,
                         2,
                         {1, 2}},
                    Case{"NothingBelowTheFirstCondition",
                         SkillOperationType::And,
                         {{3, Type::SkillId, Lunge, 2}},
                         1,
                         2,
                         {3, 4, 5}},
                    Case{"OneOfTwoSkillsIsEnough",
                         SkillOperationType::Or,
                         {{1, Type::SkillId, Guard, 2}, LungeAtTwo},
                         1,
                         2,
                         {1, 2, 3, 4, 5}},
                    Case{"BothSkillsAreNeeded",
                         SkillOperationType::And,
                         {{1, Type::SkillId, Guard, 2}, LungeAtTwo},
                         1,
                         2,
                         {}},
                    Case{"AnAccountLevelAfterASkillIsNoChoice",
                         SkillOperationType::Or,
                         {LungeAtTwo, AccountAtTen},
                         5,
                         2,
                         {}},
                    Case{"ASkillAfterAnAccountLevelIs",
                         SkillOperationType::Or,
                         {AccountAtTen, LungeAtTwo},
                         5,
                         2,
                         {1, 2, 3, 4, 5}}),
    [](const auto& each) { return each.param.Name; });

// Benefits belong to a progression row by its Id, not by its Level. The ids 11 and 12 differ from
// the levels 1 and 2 so that a mix-up would show.
TEST(SkillPointsTest, EveryLevelReachedAddsItsBenefits) {
  const auto level = [](int32_t id, int32_t number) {
    const auto row = New<AccountProgression>();
    row->Id = id;
    row->Level = number;
    return row;
  };
  const auto benefit = [](int32_t progression, ProgressionBenefitObject kind, int32_t value) {
    const auto row = New<ProgressionBenefit>();
    row->AccountProgrssionId = progression;
    row->UnlockObject = kind;
    row->UnlockObjectValue = value;
    return row;
  };
  using Kind = ProgressionBenefitObject;
  const std::vector<Shared<AccountProgression>> levels = {level(11, 1), level(12, 2)};
  const std::vector<Shared<ProgressionBenefit>> benefits = {
      benefit(11, Kind::SkillPoint, 3), benefit(11, Kind::SkillPoint, 2),
      benefit(11, Kind::CardSlot, 50), benefit(12, Kind::SkillPoint, 7)};
  // Account level 0 reaches no row and gives 0. Level 1 adds 3 and 2 and leaves out the 50 of the
  // card slot. Level 9 lies above the last row and collects everything: 5 + 7 = 12.
  EXPECT_EQ(CalculateMaxSp(0, levels, benefits), 0);
  EXPECT_EQ(CalculateMaxSp(1, levels, benefits), 5);
  EXPECT_EQ(CalculateMaxSp(9, levels, benefits), 12);
}

}  // namespace
}  // namespace data
