/*
 * Turns reward tables into concrete loot by random draws. For a reward, the available groups are
 * gathered by slot, one group is drawn for each slot, and that group gives either an amount of
 * currency or a random id from the item or equipment table. A separate draw picks one row from a
 * list that the caller supplies. Init has to run before the reward draw, which reads the tables
 * through the database system stored there.
 */
#include "data/rewards/VornItemDistributionManager.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "data/config/GameConfigModel.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"
#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnFramework.h"

namespace data {

using engine::Shared;
using net::ItemGroupType;

REGISTER_CLASS(VornItemDistributionManager, "Zarn.Vorn.Manager.VornItemDistributionManager");

namespace {

engine::Random& Dice() {
  return engine::Local<engine::Random>();
}

// Draws a row by its share. None if the drawn number is beyond the sum of all shares.
template <class T>
Shared<T> DrawByChance(const std::vector<Shared<T>>& rows, float total = 1) {
  // The running sum grows until it reaches the drawn number. With shares 0.2 and 0.5 and a total
  // of 1, a draw of 0.6 passes 0.2 and stops at 0.7, so the second row wins, while 0.9 gives none.
  const float draw = Dice().NextFloat() * total;
  float end = 0;
  for (const Shared<T>& row : rows) {
    end += row->Chance;
    if (draw <= end) return row;
  }
  return nullptr;
}

// The numbers of the kinds differ between groups and rows, so their names are compared.
template <class A, class B>
bool HaveSameName(A a, B b) {
  const std::string* name = EnumTableOf(a).NameOf(int64_t(a));
  // A number without a name gives null here, and then the result is false even if both numbers are
  // equal.
  const std::string* other = EnumTableOf(b).NameOf(int64_t(b));
  return name && other && *name == *other;
}

bool Contains(const engine::List<int32_t>& ids, int32_t id) {
  return !ids.IsNoneOrEmpty() && ids.Contains(id);
}

template <class T>
int32_t AnyOf(const DatabaseSystem& database, const std::function<bool(const T&)>& fits) {
  // The fitting ids are collected first, so that a single draw can choose evenly among them.
  std::vector<int32_t> ids;
  database.ForEachRow<T>([&](const Shared<T>& row) {
    if (fits(*row)) ids.push_back(row->Id);
  });
  return ids.empty() ? 0 : ids[std::size_t(Dice().NextInt(0, int32_t(ids.size())))];
}

}  // namespace

void VornItemDistributionManager::Init() {
  m_DatabaseSystem = framework::ZarnFramework::GetSystem<DatabaseSystem>();
}

engine::List<ItemDistributeSpecific> VornItemDistributionManager::RandomItemRewardId(
    int32_t rewardId, float elapsetime) const {
  int groupCount = 0;
  engine::OrderedMap<int32_t, std::vector<Shared<RewardItemGroup>>> slots;
  m_DatabaseSystem->ForEachRow<RewardItemGroup>([&](const Shared<RewardItemGroup>& group) {
    if (group->RewardId != rewardId || group->ElapseTime > elapsetime) return;
    ++groupCount;
    slots.Add(group->SlotNumber, {});
    slots.At(group->SlotNumber).push_back(group);
  });
  // This counts groups, not slots: two groups in the same slot are enough, and give one item.
  if (groupCount < 2) return nullptr;

  auto loot = engine::List<ItemDistributeSpecific>::New();
  for (const auto& [slot, groups] : slots) {
    const Shared<RewardItemGroup> drawn = DrawByChance(groups);
    // If the shares of a slot add up to less than 1, the draw may miss them all, and the slot's
    // first group in table order steps in. With shares 0.3 and 0.4, the first group therefore wins
    // about 0.6 of the draws.
    const RewardItemGroup& group = drawn ? *drawn : *groups.front();
    if (group.ItemGroup == ItemGroupType::Currency) {
      // The upper bound is exclusive, so an amount from 5 to 10 is drawn with NextInt(5, 11).
      loot.Add({group.ItemGroup, 1, Dice().NextInt(group.ValueFrom, group.ValueTo + 1)});
    } else {
      loot.Add({group.ItemGroup, RandomItemID(group), 1});
    }
  }
  return loot;
}

int32_t VornItemDistributionManager::RandomItemID(const RewardItemGroup& itemGroup) const {
  const GameConfigModel& config = GameConfigModel::I();
  switch (itemGroup.ItemGroup) {
    case ItemGroupType::Empty:
      return -1;
    case ItemGroupType::Item:
      return AnyOf<Item>(*m_DatabaseSystem, [&](const Item& item) {
        return item.Rarity == itemGroup.GroupLevel && HaveSameName(item.Type, itemGroup.SubGroup) &&
               !Contains(config.TutorialItemIdList, item.Id);
      });
    case ItemGroupType::Card:
      return AnyOf<Equipment>(*m_DatabaseSystem, [&](const Equipment& card) {
        return card.Rarity == itemGroup.GroupLevel && card.Type == net::EquipmentType::Card;
      });
    case ItemGroupType::Weapon:
    case ItemGroupType::Equipment:
      return AnyOf<Equipment>(*m_DatabaseSystem, [&](const Equipment& equipment) {
        // A weapon group takes weapons of every kind and ignores its SubGroup, while an equipment
        // group needs the SubGroup to match by name.
        const bool isOfKind = itemGroup.ItemGroup == ItemGroupType::Weapon
                                  ? equipment.SubType == net::EquipmentSubType::Weapon
                                  : HaveSameName(equipment.SubType, itemGroup.SubGroup);
        return isOfKind && equipment.Rarity == itemGroup.GroupLevel &&
               equipment.Type == net::EquipmentType::Equipment &&
               !Contains(config.TutorialEquipmentIdList, equipment.Id);
      });
    default:
      return 0;
  }
}

Shared<RewardDetail> VornItemDistributionManager::RandomRewardDetail(
    const engine::List<Shared<RewardDetail>>& itemList) const {
  if (itemList.IsNoneOrEmpty()) return nullptr;
  // Chances of 1.5 and 0.5 give a total of 2, so the first row wins three draws in four. Chances
  // of 0.3 and 0.2 keep the total at 1, so half of the draws give none.
  float total = 0;
  for (const Shared<RewardDetail>& row : itemList) total += row->Chance;
  return DrawByChance(itemList.Items(), std::max(total, 1.0F));
}

}  // namespace data
