/*
 * Checks by a table of cases how much a single deed adds to an achievement. Did builds a deed with
 * counts per object id, the other deeds carry a plain value, and each case turns its texts into an
 * achievement row that is passed to CountFor together with the deed.
 */
#include "../../peers/lobby/AchievementRules.h"

#include <gtest/gtest.h>

namespace peer {
namespace {

using Action = net::StatActionKey;
using Target = net::StatTargetKey;

// The pairs are an object's id and how often it was met: {1, 4} and {7, 1} stand for five monsters
// of two kinds.
engine::Shared<net::UserActionStat> Did(Action action, Target target,
                                        const std::vector<std::pair<int32_t, int32_t>>& objects) {
  const auto counts = engine::Dict<int32_t, int32_t>::New();
  for (const auto& [id, count] : objects) counts.Add(id, count);
  return net::UserActionStat::Create(
      action, net::UserTargetStat::Create(target, net::StatObjectKey::Id, counts));
}

TEST(AchievementRulesTest, ADeedCountsForWhatAnAchievementAsks) {
  const auto beaten = Did(Action::Defeat, Target::Monster, {{1, 4}, {7, 1}});
  const auto helped = Did(Action::AssistToDefeat, Target::Monster, {{1, 4}, {7, 2}});
  const auto assisted = Did(Action::AssistToDefeat, Target::Player, {{1, 3}});
  const auto third = engine::New<net::UserActionStat>(Action::EndGameRank, 3);
  const auto healed = engine::New<net::UserActionStat>(Action::HealAmount, 250);
  struct Asks {
    const char *Object, *Key, *Value;
  };
  const struct {
    const char* Action;
    std::vector<Asks> Conditions;
    const net::UserActionStat& Deed;
    // Without a condition the counts add up, 4 + 1 = 5, and a condition on id 7 leaves 1. Two ids
    // joined by Or give 5 again. Helping to defeat counts as defeating for monsters but not for
    // players. HealAmount adds its value of 250, whereas a rank within the maximum adds 1 and not
    // the rank itself.
    int32_t Count;
  } cases[] = {{"HealAmount", {}, *healed, 250},
               {"HealCount", {}, *healed, 0},
               {"Defeat", {}, *beaten, 5},
               {"Defeat", {{"Monster", "", ""}}, *beaten, 5},
               {"Defeat", {{"Player", "", ""}}, *beaten, 0},
               {"Defeat", {{"Monster", "id", "7"}}, *beaten, 1},
               {"Defeat", {{"Monster", "id", "1"}, {"Monster", "id", "7"}}, *beaten, 5},
               {"Defeat", {{"Monster", "id", "7"}}, *helped, 2},
               {"Defeat", {{"Player", "", ""}}, *assisted, 0},
               {"EndGameRank", {{"Value", "max", "3"}}, *third, 1},
               {"EndGameRank", {{"Value", "max", "2"}}, *third, 0}};
  for (const auto& [action, conditions, deed, count] : cases) {
    data::Achievement row;
    row.ActionKey = action;
    row.Operation = data::AchievementOperation::Or;
    for (const auto& [object, key, value] : conditions) {
      const auto condition = engine::New<data::AchievementCondition>();
      condition->ConditionObject = object;
      condition->ObjectKey = key;
      condition->ObjectValue = value;
      row.AchievementConditions.Add(condition);
    }
    EXPECT_EQ(CountFor(row, deed), count)
        << action << " with " << conditions.size() << " conditions";
  }
}

}  // namespace
}  // namespace peer
