/*
 * Turns a player's match tallies into the numbers that an activity counts, such as kills,
 * collected items or a reached level. GetActivityValue chooses a reader by the activity's group,
 * and the reader returns one sum, one value for each matching player, or nothing. Where a group
 * uses conditions, they filter the entries of a tally, and an entry must meet all of them. Nothing
 * is changed here: the code only reads the performance, the characters and the master data.
 */
#include "battle/server/results/ActivityValues.h"

#include <algorithm>
#include <optional>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"

namespace battle::server {
namespace {

using data::ActionKey;
using data::ActionTarget;
using data::ActivityGroup;
using data::TargetKey;
using data::TargetObject;
using net::ItemGroupType;
using Condition = data::ActivityTargetCondition;
using Tally = DynamicStatistics::Tally;
using Values = std::vector<int32_t>;
// The value that a condition compares. None if its key does not apply, in which case the condition
// fails.
using Measure = std::optional<int32_t>;

// A missing measure fails every comparison, even Not.
bool Holds(const Condition& condition, Measure measure) {
  return measure && CheckActivityCondition(*measure, condition.CompareType, condition.TargetValue);
}

// Over an empty list the result is true, so an activity without conditions counts everything.
template <class Read>
bool AllHold(ActivityConditions conditions, Read read) {
  return std::ranges::all_of(conditions, [&](const auto& row) { return Holds(*row, read(*row)); });
}

// A condition on another key gets no measure and therefore fails, instead of being ignored.
Measure OnlyFor(TargetKey key, const Condition& condition, Measure measure) {
  return condition.Key == key ? measure : std::nullopt;
}

template <class Row>
Measure RarityOf(int32_t id) {
  const auto row = data::FindRow<Row>(id);
  return row ? Measure(int32_t(row->Rarity)) : std::nullopt;
}

// Returns a reference into the map or to one shared empty tally, so a missing key inserts nothing.
// The map must outlive the result.
template <class Key>
const Tally& TallyOf(const std::map<Key, Tally>& tallies, Key key) {
  static const Tally Empty;
  const auto found = tallies.find(key);
  return found == tallies.end() ? Empty : found->second;
}

// Adds the amounts whose id is accepted: for {101: 3, 102: 5, 103: 1} and a test that accepts 101
// and 103, the sum is 4.
template <class Amounts, class Counts>
int32_t SumIf(const Amounts& amounts, Counts counts) {
  int32_t sum = 0;
  for (const auto& [id, amount] : amounts) sum += counts(id) ? int32_t(amount) : 0;
  return sum;
}

// A goal that is not reached gives an empty list and not a 0, unlike the sums below.
Values OneIfReached(TargetKey key, int32_t value, ActivityConditions conditions) {
  const auto read = [&](const Condition& condition) { return OnlyFor(key, condition, value); };
  return AllHold(conditions, read) ? Values{1} : Values{};
}

// For counts by row, whose conditions refer to an id or a rarity.
template <class Row>
Values SumOfRows(const Tally& tally, ActivityConditions conditions) {
  // With the tally {7: 2, 9: 4} and a rarity that only row 9 has, the sum is 4. An id without a
  // row has no rarity and fails such a condition.
  return {SumIf(tally, [&](int32_t id) {
    return AllHold(conditions, [id](const Condition& condition) {
      return condition.Key == TargetKey::Rarity ? RarityOf<Row>(id)
                                                : OnlyFor(TargetKey::id, condition, id);
    });
  })};
}

// Keeps the players apart instead of adding them up: {5: 2, 8: 1} gives the values 2 and 1. The
// level is the one the other player has now, not at the time of the event. A player who is not
// found has no level, which fails any condition but does not matter if there are none.
Values PerPlayer(const Tally& tally, ActivityConditions conditions) {
  Values values;
  for (const auto& [id, count] : tally) {
    const CharacterRef other = FindCharacter(id);
    const Measure level = other ? Measure(other->Dynamic().Level) : std::nullopt;
    const auto read = [&](const Condition& row) { return OnlyFor(TargetKey::Level, row, level); };
    if (AllHold(conditions, read)) values.push_back(count);
  }
  return values;
}

Values GetSupportActivity(const Performance& player, const data::ActivityDetail& detail) {
  const DynamicStatistics& tallies = player.Tallies;
  const ActionTarget target = detail.Target;
  // Debuffs on monsters have a counter of their own, while those on players are summed from the
  // tally by skill type.
  if (detail.Key == ActionKey::Debuff) {
    if (target == ActionTarget::Monster) return {tallies.DebuffMonster};
    if (target != ActionTarget::EnemyPlayer) return {};
    const Tally& debuffs = TallyOf(tallies.SkillTypeAmount, data::SkillType::Debuff);
    return {SumIf(debuffs, [](int32_t) { return true; })};
  }
  if (detail.Key != ActionKey::Heal && detail.Key != ActionKey::Buff) return {};
  if (target != ActionTarget::Self && target != ActionTarget::TeamMember) return {};
  const Tally& tally = detail.Key == ActionKey::Heal
                           ? tallies.HealCount
                           : TallyOf(tallies.SkillTypeAmount, data::SkillType::Buff);
  // Comparing the two tests keeps the player's own entry for Self and the other entries for
  // TeamMember. For user 4 and the tally {4: 3, 6: 2}, Self gives 3 and TeamMember 2.
  return {SumIf(
      tally, [&](int32_t id) { return (id == player.UserId) == (target == ActionTarget::Self); })};
}

// The tally is kept by weapon but the conditions refer to a class, so each weapon is translated
// first. Several weapons of one class add up.
Values GetChangeJobActivity(const DynamicStatistics& tallies, ActivityConditions conditions) {
  return {SumIf(tallies.WeaponTimeAmount, [&](int32_t weaponId) {
    const int32_t classId =
        data::Tables().GetMasterData<data::Equipment>(weaponId)->CharacterClassId;
    return AllHold(conditions,
                   [&](const Condition& row) { return OnlyFor(TargetKey::id, row, classId); });
  })};
}

Values GetCollectChampionBoxActivity(const DynamicStatistics& tallies, ActionKey key) {
  // Collecting counts even if the player died later, whereas EndGame requires that he is not dead.
  const bool counts = key == ActionKey::Collect || (key == ActionKey::EndGame && !tallies.IsDead);
  return counts ? Values{tallies.ChampionBoxAmount} : Values{};
}

// A condition on one kind of item is always met by all other kinds.
bool CollectedPasses(const Condition& condition, ItemGroupType group, int32_t id) {
  const bool isEquipment = group == ItemGroupType::Weapon || group == ItemGroupType::Equipment;
  const bool isItem = group == ItemGroupType::Item;
  const bool isMoney = group == ItemGroupType::Currency || group == ItemGroupType::VirtualCurrency;
  // For example, a rarity condition on equipment lets materials through, so they still count in
  // the sum.
  if ((condition.Target == TargetObject::Equipment && !isEquipment) ||
      (condition.Target == TargetObject::Item && !isItem) ||
      (condition.Target == TargetObject::VirtaulCurrency && !isMoney)) {
    return true;
  }
  if (condition.Key == TargetKey::ItemGroup) return Holds(condition, int32_t(group));
  if (condition.Key != TargetKey::Rarity) {
    return Holds(condition, OnlyFor(TargetKey::id, condition, id));
  }
  if (isEquipment) return Holds(condition, RarityOf<data::Equipment>(id));
  // Groups that are neither equipment nor items have no rarity here, so money fails such a
  // condition.
  return isItem && Holds(condition, RarityOf<data::Item>(id));
}

Values GetCollectItemActivity(const DynamicStatistics& tallies, ActivityConditions conditions) {
  int32_t sum = 0;
  for (const auto& collected : tallies.CollectAmount) {
    sum += SumIf(collected.second, [&](int32_t id) {
      // AllHold does not fit here, because a condition for another kind of item must pass and not
      // merely lack a measure. The test also needs the group, since the amounts are kept by group
      // and then by id.
      return std::ranges::all_of(
          conditions, [&](const auto& row) { return CollectedPasses(*row, collected.first, id); });
    });
  }
  return {sum};
}

Values GetCollectCurrency(const DynamicStatistics& tallies, ActivityConditions conditions) {
  return {SumIf(TallyOf(tallies.CollectAmount, ItemGroupType::Currency), [&](int32_t id) {
    return AllHold(conditions, [id](const Condition& row) {
      // A condition with another target gets no measure and fails, while CollectedPasses would let
      // it pass.
      return row.Target == TargetObject::VirtaulCurrency ? OnlyFor(TargetKey::id, row, id)
                                                         : std::nullopt;
    });
  })};
}

}  // namespace

// The measured value is on the left and the condition's target on the right, so 5, More, 3 is
// true. An unknown comparison is never met.
bool CheckActivityCondition(int32_t left, data::ComparisonType compareType, int32_t right) {
  using enum data::ComparisonType;
  switch (compareType) {
    case Equal:
      return left == right;
    case More:
      return left > right;
    case Less:
      return left < right;
    case MoreOrEqual:
      return left >= right;
    case LessOrEqual:
      return left <= right;
    case Not:
      return left != right;
  }
  return false;
}

Values GetActivityValue(const Performance& player, const data::ActivityDetail& detail,
                        ActivityConditions conditions) {
  const DynamicStatistics& tallies = player.Tallies;
  switch (detail.Group) {
    case ActivityGroup::TeamRank:
      return OneIfReached(TargetKey::Rank, player.Rank, conditions);
    case ActivityGroup::LevelUp:
      return OneIfReached(TargetKey::Level, tallies.Level, conditions);
    case ActivityGroup::Support:
      return GetSupportActivity(player, detail);
    case ActivityGroup::Revive:
      // No conditions are passed on, so every revived player gives a value, even one who is no
      // longer found.
      return PerPlayer(tallies.ReviveAmount, {});
    case ActivityGroup::KillPVE:
      return SumOfRows<data::CharacterMonster>(tallies.PveKillAmount, conditions);
    case ActivityGroup::AssistPVE:
      return SumOfRows<data::CharacterMonster>(tallies.PveAssistAmount, conditions);
    case ActivityGroup::KillPVP:
      return PerPlayer(tallies.PvpKillAmount, conditions);
    case ActivityGroup::AssistPVP:
      return PerPlayer(tallies.PvpAssistAmount, conditions);
    case ActivityGroup::ChangeJob:
      return GetChangeJobActivity(tallies, conditions);
    case ActivityGroup::OpenChest:
      return SumOfRows<data::Reward>(tallies.ChestAmount, conditions);
    case ActivityGroup::CollectChampionBox:
      return GetCollectChampionBoxActivity(tallies, detail.Key);
    case ActivityGroup::CollectItem:
      return GetCollectItemActivity(tallies, conditions);
    case ActivityGroup::CollectMaterial:
      return SumOfRows<data::Item>(TallyOf(tallies.CollectAmount, ItemGroupType::Material),
                                   conditions);
    case ActivityGroup::CollectCurrency:
      return GetCollectCurrency(tallies, conditions);
    default:
      return {};
  }
}

}  // namespace battle::server
