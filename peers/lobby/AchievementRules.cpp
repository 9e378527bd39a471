/*
 * Decides how far a deed advances an achievement. CountFor compares the actions, then either tests
 * the deed's own value against a limit or adds up the values of the objects that meet the
 * conditions. CountTheSame and IsHighest tell the caller when progress can be carried over and how
 * new values are combined with old ones.
 */
#include "AchievementRules.h"

#include <algorithm>

#include "framework/core/ZarnClassUtility.h"

namespace peer {
namespace {

using Condition = data::AchievementCondition;

int32_t NumberOf(const Condition& condition) {
  return framework::ZarnDatabaseUtility::ConvertIntFromString(condition.ObjectValue);
}

bool Matches(const Condition& condition, const net::UserTargetStat& target, int32_t object) {
  if (condition.ConditionObject != engine::EnumText(target.TargetKey)) return false;
  // Without an ObjectKey, any object of the right target matches.
  return condition.ObjectKey.empty() || object == NumberOf(condition);
}

bool Matches(const data::Achievement& row, const net::UserTargetStat& target, int32_t object) {
  const auto& conditions = row.AchievementConditions;
  const auto matches = [&](const auto& condition) { return Matches(*condition, target, object); };
  // This is decided before the operation is looked at, because any_of finds no match in an empty
  // list.
  if (conditions.IsNoneOrEmpty()) return true;
  return row.Operation == data::AchievementOperation::Or ? std::ranges::any_of(conditions, matches)
                                                         : std::ranges::all_of(conditions, matches);
}

}  // namespace

int32_t CountFor(const data::Achievement& achievement, const net::UserActionStat& deed) {
  // A monster that one member beats counts for the whole party.
  const bool isHelp =
      achievement.ActionKey == "Defeat" && deed.ActionKey == net::StatActionKey::AssistToDefeat;
  if (!isHelp && achievement.ActionKey != engine::EnumText(deed.ActionKey)) return 0;
  const auto& conditions = achievement.AchievementConditions;
  if (!conditions.IsNoneOrEmpty() && conditions[0]->ConditionObject == "Value") {
    // With the value "3", a deed of 1, 2 or 3 counts once, and 0 or 4 does not count.
    return deed.Value >= 1 && deed.Value <= NumberOf(*conditions[0]) ? 1 : 0;
  }
  // Without targets, a deed cannot meet a condition that names one.
  if (!deed.TargetStats) return conditions.IsNoneOrEmpty() ? std::max(deed.Value, 0) : 0;
  int32_t count = 0;
  for (const auto& target : deed.TargetStats) {
    if (!target->ObjectStats) continue;
    if (isHelp && target->TargetKey != net::StatTargetKey::Monster) continue;
    for (const auto& object : target->ObjectStats) {
      // Objects are tested one at a time. If the conditions accept ids 5 or 7, the objects 5
      // (twice), 7 (once) and 9 (four times) count 3.
      if (Matches(achievement, *target, object->KeyValue)) count += std::max(object->Value, 0);
    }
  }
  return count;
}

bool CountTheSame(const data::Achievement& one, const data::Achievement& other) {
  const auto isSame = [](const auto& a, const auto& b) {
    return a->ConditionObject == b->ConditionObject && a->ObjectKey == b->ObjectKey &&
           a->ObjectValue == b->ObjectValue;
  };
  // The required amounts are not compared, since they may differ between the steps of a chain.
  // Conditions in another order count as different.
  return one.ActionKey == other.ActionKey && one.Operation == other.Operation &&
         std::ranges::equal(one.AchievementConditions, other.AchievementConditions, isSame);
}

bool IsHighest(net::StatActionKey action) {
  using enum net::StatActionKey;
  return action == AccountLevel || action == InGameLevelUp || action == Friend || action == Point ||
         action == ObtainCard || action == EquipFashionItem || action == EquipCard;
}

}  // namespace peer
