/*
 * Translates the tallies collected during a match into a flat list of action records for the
 * backend. CalculateUserActionStats adds the facts about the match's end itself, then passes one
 * ActionList through AddFights, AddUses and AddFinds, which append to it. A record carries either
 * a plain value or breakdowns by target, such as counts by item id. The tallies are only read, and
 * the order of the calls decides nothing but the order of the list.
 */
#include "battle/server/results/StatsCalculator.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/actors/statistics/DynamicStatistics.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"

namespace battle::server {
namespace {

using engine::Shared;
using net::ItemGroupType;
using net::StatObjectKey;
using net::UserActionStat;
using net::UserTargetStat;
using Action = net::StatActionKey;
using Target = net::StatTargetKey;
using Tally = DynamicStatistics::Tally;

// Adds up the counts and ignores the ids. An empty tally gives 0, which Count then leaves out.
int32_t Sum(const Tally& tally) {
  int32_t sum = 0;
  for (const auto& [id, count] : tally) sum += count;
  return sum;
}

template <class Key>
Tally TallyOf(const std::map<Key, Tally>& tallies, Key key) {
  // Uses find because the map is const and a missing key is normal: it means that nothing of this
  // kind happened, and gives an empty tally.
  const auto found = tallies.find(key);
  return found == tallies.end() ? Tally() : found->second;
}

Shared<UserTargetStat> Breakdown(Target target, StatObjectKey key, const Tally& tally) {
  const auto counts = engine::Dict<int32_t, int32_t>::New();
  for (const auto& [id, count] : tally) counts.Add(id, count);
  return UserTargetStat::Create(target, key, counts);
}

// Converts counts by weapon to counts by class. Unknown weapons are logged and left out.
Tally CalculateClassDictionary(const Tally& source) {
  Tally byClass;
  for (const auto& [weaponId, count] : source) {
    const auto weapon = InventoryHelper::GetEquipment(weaponId);
    // Weapons of one class are added together: if weapons 11 and 12 both have class 3, then {11:
    // 2, 12: 1} becomes {3: 3}. A class that is not in the map yet starts at 0.
    if (weapon) byClass[weapon->CharacterClassId] += count;
  }
  return byClass;
}

// All operations except Always add nothing if the count is 0.
struct ActionList {
  // The same action may occur in several records, for example once for each kind of target.
  engine::List<Shared<UserActionStat>> Stats = engine::List<Shared<UserActionStat>>::New();

  void Always(Action action, int32_t value) {
    Stats.Add(engine::New<UserActionStat>(action, value));
  }
  void Count(Action action, int32_t value) {
    if (value != 0) Always(action, value);
  }
  // Puts up to two breakdowns into one record. A null one is skipped, and if both are null, no
  // record is added.
  void Against(Action action, const Shared<UserTargetStat>& first,
               const Shared<UserTargetStat>& second = nullptr) {
    const auto stat = engine::New<UserActionStat>(action);
    stat->AddIfNotNull(first);
    stat->AddIfNotNull(second);
    if (first || second) Stats.Add(stat);
  }
  void ById(Action action, Target target, const Tally& tally) {
    Against(action, Breakdown(target, StatObjectKey::Id, tally));
  }
  // Monsters are listed by their own id. Players are listed by class, so the weapon ids in their
  // tally are converted first.
  void Defeats(Action action, const Tally& monsters, const Tally& playersByWeapon) {
    Against(
        action, Breakdown(Target::Monster, StatObjectKey::Id, monsters),
        Breakdown(Target::Player, StatObjectKey::Class, CalculateClassDictionary(playersByWeapon)));
  }
};

void AddFights(ActionList& list, const DynamicStatistics& tallies) {
  list.Defeats(Action::Defeat, tallies.PveKillAmount, tallies.PvpClassKillAmount);
  list.Defeats(Action::AssistToDefeat, tallies.PveAssistAmount, tallies.PvpClassAssistAmount);
  list.Count(Action::HealCount, Sum(tallies.HealCount));
  list.Count(Action::HealAmount, Sum(tallies.HealAmount));
  list.Count(Action::Buff, Sum(TallyOf(tallies.SkillTypeAmount, data::SkillType::Buff)));
  // The Debuff entry decides about the whole record: without it, DebuffMonster is not reported
  // either. The player part is the sum of that entry's counts.
  const auto debuffs = tallies.SkillTypeAmount.find(data::SkillType::Debuff);
  if (debuffs != tallies.SkillTypeAmount.end()) {
    list.Against(
        Action::Debuff,
        UserTargetStat::Create(Target::Monster, StatObjectKey::None, tallies.DebuffMonster),
        UserTargetStat::Create(Target::Player, StatObjectKey::None, Sum(debuffs->second)));
  }
  list.Count(Action::Revive, Sum(tallies.ReviveAmount));
  // Sent even if the level is 0, unlike the counts above.
  list.Always(Action::InGameLevelUp, tallies.Level);
}

void AddUses(ActionList& list, const DynamicStatistics& tallies) {
  // Items, chests and currencies share one action and differ only in the target, so they become
  // separate records.
  list.ById(Action::UseInGeme, Target::Item, tallies.UseItemAmount);
  list.ById(Action::UseInGeme, Target::Reward, tallies.ChestAmount);
  list.ById(Action::UseInGeme, Target::VirtualCurrency, tallies.UseCurrencyAmount);
  list.Count(Action::CollectReward, tallies.ChampionBoxAmount);
  list.ById(Action::BuyInGame, Target::Item, tallies.BuyItemAmount);
  list.ById(Action::BuyInGame, Target::Equipment, tallies.BuyEquipmentAmount);
  list.ById(Action::SellInGame, Target::Item, tallies.SellItemAmount);
  list.ById(Action::SellInGame, Target::Equipment, tallies.SellEquipmentAmount);
  // The first pair is written out because the compiler takes the type of the whole list from it.
  for (const auto& [action, type] : {std::pair(Action::Emote, data::ZarnMessageType::Emote),
                                     {Action::Emoticon, data::ZarnMessageType::Emoticon},
                                     {Action::QuickMessage, data::ZarnMessageType::Text}}) {
    list.ById(action, Target::QuickChatMessage, TallyOf(tallies.QuickChatMessageTypeAmount, type));
  }
}

void AddFinds(ActionList& list, const DynamicStatistics& tallies) {
  const auto found = [&](ItemGroupType group) { return TallyOf(tallies.CollectAmount, group); };
  list.ById(Action::GetCurrencyInGame, Target::VirtualCurrency, found(ItemGroupType::Currency));
  // Equipment is put on automatically when it is picked up.
  for (const ItemGroupType group : {ItemGroupType::Equipment, ItemGroupType::Weapon}) {
    // One tally feeds both actions: a weapon that was picked up twice is reported as obtained
    // twice and used twice.
    list.ById(Action::GetInGame, Target::Equipment, found(group));
    list.ById(Action::UseInGeme, Target::Equipment, found(group));
  }
  list.ById(Action::GetInGame, Target::Item, found(ItemGroupType::Item));
  // Materials have no target of their own and are reported as items, in a record separate from the
  // one above.
  list.ById(Action::GetInGame, Target::Item, found(ItemGroupType::Material));
}

}  // namespace

engine::List<Shared<UserActionStat>> StatsCalculator::CalculateUserActionStats(
    const Performance& player, int32_t weaponId, int32_t totalRegisterPlayer, int32_t gradeId) {
  const DynamicStatistics& tallies = player.Tallies;
  ActionList list;
  list.Always(Action::PlayGame, 1);
  list.Always(Action::EndGameRank, player.Rank);
  list.Always(Action::EndGameGrade, gradeId);
  // The last place belongs to the player who died first: with 60 registered players that is place
  // 60.
  if (tallies.FinishingPlace == totalRegisterPlayer) list.Always(Action::DieFirst, 1);
  // A negative KillerType means that there is no killer to report. 0 is a valid type.
  if (tallies.KillerType >= 0) list.Always(Action::KilledBy, tallies.KillerType);
  // Counts the entries of WeaponTimeAmount, so returning to a weapon that already has an entry
  // does not raise the number.
  list.Count(Action::JobChange, int32_t(tallies.WeaponTimeAmount.size()));
  // If the weapon is not found, the record of the final class is left out and the rest of the list
  // is still made.
  if (const auto weapon = InventoryHelper::GetEquipment(weaponId)) {
    list.Always(Action::EndGameClass, weapon->CharacterClassId);
  }
  AddFights(list, tallies);
  AddUses(list, tallies);
  AddFinds(list, tallies);
  return list.Stats;
}

}  // namespace battle::server
