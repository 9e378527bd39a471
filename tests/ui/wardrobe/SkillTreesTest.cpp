/*
 * Checks the loaded skill trees themselves, without opening the classroom. The fixture loads the
 * tables and builds SkillTrees from them, ForEachTree visits the class of each club, and
 * NewcomerIn makes the skills with which a SkillDraft begins. The tests then upgrade the draft by
 * hand or along a plan and look at the levels and points it ends with.
 */
#include <gmock/gmock.h>

#include "../hud/HudScene.h"
#include "data/tables/CharacterTables.h"
#include "ui/wardrobe/classroom/SkillDraft.h"

namespace ui {
namespace {

using engine::Shared;

constexpr int32_t LastLevel = 30;
constexpr float NodeSize = 104;

// The real skill trees, loaded in the same way as by the classroom.
class SkillTreesTest : public testing::Test, public HudScene {
 protected:
  SkillTreesTest() {
    Load<data::CharacterSubClass, data::ProgressionBenefit, data::SkillTree>("en");
    // Built only after the tables are loaded, which is why m_Trees is optional instead of a plain
    // member.
    m_Trees.emplace();
  }
  // Returns the skills of a new account in one tree.
  static Shared<net::UserSkill> NewcomerIn(const SkillTrees::Nodes& tree, int32_t points) {
    const auto club = engine::New<net::UserSkill>();
    club->SkillPoint = points;
    club->ClassSkillList = engine::List<Shared<net::ClassSkill>>::New();
    for (const auto& node : tree) {
      const auto skill = engine::New<net::ClassSkill>();
      skill->SkillId = node->SkillId;
      // The same start levels as in a real new account, because conditions may already be met by
      // them.
      skill->Level = data::FindRow<data::Skill>(node->SkillId)->StartLevel;
      club->ClassSkillList.Add(skill);
    }
    return club;
  }
  template <class Each>
  void ForEachTree(Each each) const {
    int count = 0;
    data::Tables().ForEachRow<data::CharacterClass>([&](const auto& row) {
      SCOPED_TRACE(row->Name);
      // Classes without a tree are passed over. The count at the end notices when a tree is
      // missing, which the checks inside would not.
      if (m_Trees->TreeOf(row->Id).empty()) return;
      ++count;
      each(*row, m_Trees->TreeOf(row->Id));
    });
    EXPECT_EQ(count, 7) << "one for each club";
  }

  std::optional<SkillTrees> m_Trees;
};

TEST_F(SkillTreesTest, EverySkillCanBeLearntToItsLastLevel) {
  ForEachTree([this](const data::CharacterClass&, const SkillTrees::Nodes& tree) {
    SkillDraft draft(*m_Trees);
    draft.Begin(NewcomerIn(tree, 10'000), LastLevel);
    // Goes over the tree until a whole pass raises nothing, because a skill may need one that
    // comes later in the list. If A needs B and stands before it, the first pass raises B and the
    // second A. The points are too many to be the limit.
    for (bool hasChanged = true; std::exchange(hasChanged, false);) {
      for (const auto& node : tree) {
        while (draft.CanUpgrade(node->SkillId)) {
          draft.Upgrade(node->SkillId);
          hasChanged = true;
        }
      }
    }
    for (const auto& node : tree) {
      const auto skill = data::FindRow<data::Skill>(node->SkillId);
      EXPECT_EQ(draft.GetMockSkillLevel(skill->Id), skill->SkillLevelList.Count()) << skill->Name;
    }
  });
}

TEST_F(SkillTreesTest, EveryPlanSpendsTheFirstPointsAndIsAffordableInTheEnd) {
  ForEachTree([this](const data::CharacterClass& row, const SkillTrees::Nodes& tree) {
    // Fatal only for this class: it leaves the callback, and the other trees are still checked.
    ASSERT_FALSE(row.CharacterSubclassList.IsNoneOrEmpty());
    for (const auto& subClass : row.CharacterSubclassList) {
      SCOPED_TRACE(subClass->Name);
      const SkillTrees::Plan& plan = m_Trees->PlanOf(row.Id, subClass->SubClassNumber);
      SkillDraft draft(*m_Trees);
      draft.Begin(NewcomerIn(tree, m_Trees->MaxSp(1)), 1);
      draft.QuickUpgrade(plan);
      // One point may be left over, as a step can cost more than that.
      EXPECT_LE(draft.GetMockClassSp(), 1);

      draft.Begin(NewcomerIn(tree, m_Trees->MaxSp(LastLevel)), LastLevel);
      draft.QuickUpgrade(plan);
      for (const auto& step : plan)
        EXPECT_GE(draft.GetMockSkillLevel(step->SkillId), step->SkillLevel) << step->Step;
    }
  });
}

TEST_F(SkillTreesTest, SkillsThatNeedEachOtherCanBeLearnt) {
  const SkillTrees::Nodes tree = m_Trees->TreeOf(1);
  // Makes the first two skills require each other, a circle in which neither can come after the
  // one it needs.
  for (const auto& [skill, needed] : {std::pair(tree[0], tree[1]), {tree[1], tree[0]}}) {
    const auto condition = engine::New<data::SkillTreeCondition>();
    condition->Condition = data::SkillTreeConditionType::SkillId;
    condition->ConditionValue = needed->SkillId;
    skill->SkillTreeConditionList = {condition};
  }
  // New trees are built after the change, since m_Trees was made from the old conditions.
  const SkillTrees trees;
  SkillDraft draft(trees);
  draft.Begin(NewcomerIn(tree, 10), LastLevel);
  for (const int i : {0, 1}) draft.Upgrade(tree[i]->SkillId);
  // Putting the changes in order has to end in spite of the circle and keep both skills.
  EXPECT_EQ(draft.Changes()->ClassSkillList.Count(), 2);
}

TEST_F(SkillTreesTest, EveryTreeHasAChoiceAndRoomForItsSkills) {
  ForEachTree([](const data::CharacterClass&, const SkillTrees::Nodes& tree) {
    EXPECT_TRUE(std::ranges::any_of(tree, [](const auto& node) {
      return node->SkillOperation == data::SkillOperationType::Or;
    }));
    const auto placeOf = [](const data::SkillTree& node) {
      return engine::Vector2(node.CoordinateX, node.CoordinateY);
    };
    for (const auto& node : tree) {
      for (const auto& other : tree) {
        // Stops at the node itself, so each pair is compared once. Centres exactly 104 apart still
        // fail.
        if (node == other) break;
        EXPECT_GT((placeOf(*node) - placeOf(*other)).Length(), NodeSize)
            << node->SkillId << " lies on " << other->SkillId;
      }
    }
  });
}

}  // namespace
}  // namespace ui
