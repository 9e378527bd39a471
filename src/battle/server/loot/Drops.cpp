/*
 * Decides what monsters, dead players, boxes and single slots leave behind. Each source fills a
 * Heap with new instances, and Scatter places them at one spawn point near the position. Money
 * does not lie on the ground: it is summed in the heap or read from the inventory, and
 * CollectedMoney gives it to a player. A monster's materials are limited to one of a kind per
 * heap, whereas the relic flag lives in the Drops object and holds across monsters.
 */
#include "battle/server/loot/Drops.h"

#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/rewards/VornItemDistributionManager.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/math/Random.h"

namespace battle::server {

using data::RewardObject;
using framework::ObjectType;
using net::ItemGroupType;

namespace {

constexpr float DropDistance = 2;      // metres around the position
constexpr int32_t BackpackBoxId = 38;  // reward row of a dead player's backpack

// Values of PlayerDropItemOnDead. With any other value a dead player drops nothing and the killer
// gets no money.
enum DropOnDeath { Loose = 1, InBackpack = 2 };

// Other groups get a kind that never appears on the map.
ObjectType KindOf(ItemGroupType group) {
  if (group == ItemGroupType::Weapon || group == ItemGroupType::Equipment)
    return ObjectType::Equipment;
  return group == ItemGroupType::Item ? ObjectType::Item : ObjectType::Character;
}

// Materials fly to their owner, whose client then requests them. Bots have no client that could do
// so.
bool HasClient(ActorRef actor) {
  if (!actor || !actor->IsCharacter()) return false;
  const auto& addresses = data::UserCache()->UserAddress;
  const auto address = addresses.find(actor->UID());
  return address != addresses.end() && address->second.IsReal();
}

// Tells which bonus of the killer applies to a row; None means that the row gets just the general
// drop rate.
data::RefAttribute OccasionOf(RewardObject object) {
  switch (object) {
    case RewardObject::Item:
      return data::RefAttribute::Material;
    case RewardObject::Equipment:
      return data::RefAttribute::Equipment;
    case RewardObject::VirtualCurrency:
      return data::RefAttribute::Money;
    case RewardObject::Reward:
      return data::RefAttribute::Item;
    default:
      return data::RefAttribute::None;
  }
}

}  // namespace

bool IsRelic(int32_t equipmentId) {
  const auto row = VornSpawnerSystem::LoadEquipment(equipmentId);
  return row && row->SubType == net::EquipmentSubType::Special;
}

float CalculateDropRate(const data::MonsterReward& row, ActorRef killer) {
  if (!killer) return engine::Clamp01(row.Chance);
  const data::RefAttribute occasion = OccasionOf(row.RewardObject);
  const float bonus = occasion == data::RefAttribute::None
                          ? 0
                          : killer->ActorStatistics().CheckBonusStatistic(data::EffectKey::DropRate,
                                                                          occasion, row.Chance);
  const StaticStatistics& statistics = killer->Static();
  // The rates are percentages on top of 100. A chance of 0.2 with rates of 30 and 20 gives 0.2 *
  // 150 / 100 = 0.3, and a bonus of 0.05 makes it 0.35. The result ends at 1.
  return engine::Clamp01(
      bonus + row.Chance * (statistics.DropRate + statistics.BoosterDropRate + 100) / 100);
}

void Drops::OfMonster(int32_t monsterId, const net::Position& position, ActorRef killer) {
  const auto rows = VornSpawnerSystem::LoadMonsterReward(monsterId);
  Heap heap;
  // Each pass rolls each row anew, so a DropMultiply of 2 can give the same item twice. The passes
  // share the heap, which keeps a material single and pays the money in one sum.
  for (int32_t passes = killer ? killer->Static().DropMultiply : 1; passes > 0; --passes) {
    for (const Shared<data::MonsterReward>& row : rows) {
      if (engine::Local<engine::Random>().NextFloat() <= CalculateDropRate(*row, killer))
        AddRow(heap, *row, killer);
    }
  }
  PayKiller(killer, heap.Money, data::RefAttribute::PVE);
  Scatter(heap, position, ObjectType::Item);
}

void Drops::AddRow(Heap& heap, const data::MonsterReward& row, ActorRef killer) {
  switch (row.RewardObject) {
    case RewardObject::Item:
      if (const auto item = VornSpawnerSystem::LoadItem(row.RewardId)) AddItem(heap, *item, killer);
      break;
    case RewardObject::Equipment:
      if (!VornSpawnerSystem::LoadEquipment(row.RewardId)) break;
      if (IsRelic(row.RewardId)) {
        // The first relic sets the flag, and later relic rows add nothing while it is set. Relics
        // of dead players do not come through here, so they still drop.
        if (std::exchange(IsRelicSpawned, true)) break;
        heap.HasRelic = true;
      }
      Add(heap, ObjectType::Equipment, row.RewardId);
      break;
    case RewardObject::VirtualCurrency:
      heap.Money += row.Amount;
      break;
    case RewardObject::Reward:
      if (const auto reward = VornSpawnerSystem::LoadReward(row.RewardId))
        AddReward(heap, *reward, killer);
      break;
    default:
      break;
  }
}

void Drops::AddItem(Heap& heap, const data::Item& item, ActorRef killer) {
  if (item.Type != net::ItemType::Material) {
    Add(heap, ObjectType::Item, item.Id);
    return;
  }
  const bool isTaken = std::count(heap.Materials.begin(), heap.Materials.end(), item.Id) != 0;
  if (isTaken || MatchType == net::ZarnMatchType::Custom) return;
  heap.Materials.push_back(item.Id);
  Add(heap, ObjectType::Item, item.Id).Owner = HasClient(killer) ? killer : nullptr;
}

void Drops::AddReward(Heap& heap, const data::Reward& reward, ActorRef killer) {
  // A reward that is not opened at once stays a closed box. The code below opens it on the spot
  // instead: random contents by match time, then at most one material from its details.
  if (!reward.IsForceOpen) {
    Add(heap, ObjectType::Reward, reward.Id).DropItemType = net::ZarnDropItemType::MonsterBox;
    return;
  }
  const auto& distribution = data::VornItemDistributionManager::I();
  if (const auto contents = distribution.RandomItemRewardId(reward.Id, m_Host->MatchTime())) {
    AddContents(heap, contents.Items());
  }
  if (reward.RewardDetails.IsNoneOrEmpty()) return;
  const Shared<data::RewardDetail> detail = distribution.RandomRewardDetail(reward.RewardDetails);
  if (!detail || detail->RewardObject != RewardObject::Item) return;
  const auto item = VornSpawnerSystem::LoadItem(detail->RewardKeyValue);
  if (item && item->Type == net::ItemType::Material) AddItem(heap, *item, killer);
}

void Drops::AddContents(Heap& heap, std::span<const data::ItemDistributeSpecific> contents) {
  for (const data::ItemDistributeSpecific& piece : contents) {
    if (piece.Id <= 0 || piece.Type == ItemGroupType::Empty) continue;
    // Currency becomes money for the caller to pay out, and each other piece becomes one thing.
    if (piece.Type == ItemGroupType::Currency) {
      heap.Money += piece.Quantity;
    } else {
      Add(heap, KindOf(piece.Type), piece.Id);
    }
  }
}

void Drops::OfPlayer(VornActorCharacter& player, ActorRef killer) {
  const int32_t mode = data::GameConfigModel::I().PlayerDropItemOnDead;
  if (mode != Loose && mode != InBackpack) return;
  // The inventory is read and not emptied here, so a second call would drop it again.
  const net::InventoryData& inventory = *player.UserDetail->Inventory;
  player.Dynamic().ChampionBoxAmount = 0;
  if (mode == Loose) {
    Scatter(CopyOf(inventory), net::Position(player.Position()), ObjectType::Item);
  } else {
    BackpackOf(inventory, net::Position(player.Position()));
  }
  PayKiller(killer, inventory.Currency, data::RefAttribute::PVP);
}

Drops::Heap Drops::CopyOf(const net::InventoryData& inventory) {
  Heap heap;
  for (int32_t equipmentId : inventory.GetEquipmentsById()) {
    if (!VornSpawnerSystem::LoadEquipment(equipmentId)) continue;
    Add(heap, ObjectType::Equipment, equipmentId);
    heap.HasRelic |= IsRelic(equipmentId);
  }
  for (const Shared<net::SlotData>& slot : inventory.BackpackList) {
    if (slot->ItemType == ItemGroupType::Empty) continue;
    // The clone keeps the slot's details and does not tie the thing to the dead player's
    // inventory.
    Add(heap, KindOf(slot->ItemType), slot->ItemId).SlotData = slot->Clone();
  }
  return heap;
}

void Drops::BackpackOf(const net::InventoryData& inventory, const net::Position& position) {
  Heap heap = CopyOf(inventory);
  if (heap.Things.empty()) return;
  // The entries leave the heap, so that the box is its one thing and they lie inside it instead of
  // beside it. The heap's relic mark stays and still applies to the box's spawn point.
  Instances entries = std::exchange(heap.Things, {});
  for (const auto& entry : entries)
    entry->SpecialDropType = net::ZarnSpecialDropType::GenerateToDropList;
  InstanceData& box = Add(heap, ObjectType::Reward, BackpackBoxId);
  // Add marks a thing as random, but the contents of this box are fixed.
  box.IsRandom = false;
  box.DropItemType = net::ZarnDropItemType::Backpack;
  box.SpecialDropType = net::ZarnSpecialDropType::GenerateToDropList;
  box.InstanceList = std::move(entries);
  box.SetItemRarity();
  Scatter(heap, position, ObjectType::Reward);
}

void Drops::OfBox(std::span<const data::ItemDistributeSpecific> contents,
                  const net::Position& position, int32_t openerId) {
  Heap heap;
  AddContents(heap, contents);
  Scatter(heap, position, ObjectType::Item);
  // The opener gets the plain sum, without the bonus that PayKiller adds.
  CollectedMoney(heap.Money, openerId);
}

void Drops::OfSlot(const net::SlotData& slot, const net::Position& position) {
  if (slot.ItemType == ItemGroupType::Currency || slot.ItemType == ItemGroupType::Empty) return;
  // KindOf has no case for Material and would return the kind that never appears on the map.
  const ObjectType kind =
      slot.ItemType == ItemGroupType::Material ? ObjectType::Item : KindOf(slot.ItemType);
  Heap heap;
  Add(heap, kind, slot.ItemId).SlotData = slot.Clone();
  heap.HasRelic = kind == ObjectType::Equipment && IsRelic(slot.ItemId);
  Scatter(heap, position, ObjectType::Item);
}

void Drops::CollectedMoney(int32_t amount, int32_t userId) {
  // Heaps without money come here too, and no slot is sent for them.
  if (amount <= 0) return;
  const auto money = engine::New<net::SlotData>();
  money->ItemId = -1;
  money->ItemType = ItemGroupType::Currency;
  money->Quantity = amount;
  m_Host->GiveItem(userId, money, true);
}

void Drops::PayKiller(ActorRef killer, int32_t money, data::RefAttribute occasion) {
  // If a monster or nobody made the kill, the money goes to no one.
  if (!killer || !killer->IsCharacter()) return;
  const float bonus = killer->ActorStatistics().CheckBonusStatistic(data::EffectKey::InCurrency,
                                                                    occasion, float(money));
  // The bonus loses its fraction: 50 with a bonus of 7.9 pays 57.
  CollectedMoney(money + int32_t(bonus), killer->UID());
}

InstanceData& Drops::Add(Heap& heap, ObjectType kind, int32_t id) {
  // The list holds pointers, so the returned reference stays valid as the heap grows.
  InstanceData& instance = *heap.Things.emplace_back(engine::New<InstanceData>());
  instance.ID = id;
  instance.UID = m_SpawnSystem.InstanceUniqueID();
  instance.ObjectType = kind;
  instance.DropItemType = net::ZarnDropItemType::Item;
  instance.IsRandom = true;
  return instance;
}

void Drops::Scatter(const Heap& heap, const net::Position& position, ObjectType pointType) {
  if (heap.Things.empty()) return;
  const auto point = VornSpawnerSystem::GenerateSpawnPoint(position, pointType, DropDistance);
  point->AlwaysActive = heap.HasRelic;
  m_SpawnSystem.CreateSpawnPoint(point, heap.Things);
}

}  // namespace battle::server
