#include "battle/server/requests/PlayerItems.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "battle/actors/Rows.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/requests/ClassChange.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle::server {
namespace {

using data::GameConfigModel;
using net::EquipmentSubType;
using net::InventoryResponseCode;
using net::InventorySource;
using net::ItemGroupType;
using Message = net::Inventory::MessageId;

constexpr int32_t MoneyId = 1;

Backpack BackpackOf(const Player& player) {
  return Backpack(*player.Detail->Inventory);
}

// In stacks. The pouch of materials grows as it fills, unless the settings forbid it.
int32_t RoomFor(ItemGroupType group, const Player& player) {
  if (group != ItemGroupType::Material) return player.Detail->Inventory->BackpackUnlockCapacity;
  const GameConfigModel& config = GameConfigModel::I();
  return config.FillMaterialCapacity >= 1 ? INT32_MAX : config.MaterialCapacity;
}

bool MayKeepSpare(EquipmentSubType slot, const Player& player) {
  const GameConfigModel& config = GameConfigModel::I();
  const net::InventoryData& inventory = *player.Detail->Inventory;
  // One stack too many is allowed, because in a swap the new item leaves the backpack afterwards.
  return (slot == EquipmentSubType::Weapon ? config.AllowMultipleWeapon
                                           : config.AllowMultipleEquipment) &&
         inventory.BackpackList.Count() <= inventory.BackpackUnlockCapacity;
}

net::PickupItemResponse Pickup(InventoryResponseCode code, PlayerItems::Stack item) {
  net::PickupItemResponse response;
  response.Code = code;
  response.Item = std::move(item);
  return response;
}

PlayerItems::Stack NewStack(const net::SlotData& slot, const Player& player) {
  const auto stack = PlayerItems::Stack::New(InventorySource::Backpack,
                                             player.Detail->Inventory->BackpackList.Count(),
                                             slot.ItemId, slot.ItemType, slot.Quantity, 0.0F);
  stack->ParentUID = -1;
  return stack;
}

}  // namespace

PlayerItems::PlayerItems(const Roster& roster, const MatchParties& parties, ClassChange& classes)
    : m_Roster(roster),
      m_Parties(parties),
      m_Classes(classes),
      m_Inventory(roster, net::VornUdpRakNetSystemId::InventorySystem) {
  classes.OnBackpackResized.Add(this, &PlayerItems::DropSurplus);
}

void PlayerItems::GeneratePickupItemRequest(const net::SlotData& slot, int32_t userId,
                                            bool enableIncomeCalculate) {
  const std::optional<Player> player = m_Roster.Find(userId);
  if (slot.Quantity == 0 || !player || !player->Actor) return;
  if (slot.ItemType == ItemGroupType::Currency) {
    const float multiplier = player->Actor->ActorStatistics().Modifier().InCurrencyMultiplier;
    return AddMoney(*player, enableIncomeCalculate
                                 ? int32_t(std::ceil(multiplier * float(slot.Quantity)))
                                 : slot.Quantity);
  }
  player->Actor->Dynamic().CollectAmount[slot.ItemType][slot.ItemId] += slot.Quantity;
  if (Backpack::IsWearable(slot.ItemType)) {
    Equip(*player, NewStack(slot, *player));
  } else {
    PickUpStack(*player, slot);
  }
}

void PlayerItems::PickUpStack(const Player& player, const net::SlotData& slot) {
  const auto item = InventoryHelper::GetData(slot);
  if (!item) return;
  const bool isItem = slot.ItemType == ItemGroupType::Item;
  const Backpack::Pickup pickup = BackpackOf(player).PickUp(
      slot.ItemId, slot.ItemType, slot.Quantity,
      {.StackSize = item->MaxStack + (isItem ? player.Actor->Static().ItemMaxStack : 0),
       .Room = RoomFor(slot.ItemType, player)});

  const InventoryResponseCode added = isItem || slot.ItemType == ItemGroupType::Material
                                          ? InventoryResponseCode::Success
                                          : InventoryResponseCode::SuccessWithForceEquip;
  for (const auto& [stack, isNew] : pickup.Changes) {
    m_Inventory.Send(Message::PickupItemResponse, player.UserId,
                     Pickup(isNew ? added : InventoryResponseCode::Update, stack));
  }
  if (pickup.LeftOver == 0) return;
  m_Inventory.Send(Message::PickupItemResponse, player.UserId,
                   Pickup(InventoryResponseCode::InventoryFull, nullptr));
  const Stack rest = NewStack(slot, player);
  rest->Quantity = pickup.LeftOver;
  OnDropItemRequest(*rest, player);
}

void PlayerItems::AddMoney(const Player& player, int32_t amount) {
  if (amount == 0) return;
  int32_t& purse = player.Detail->Inventory->Currency;
  net::PickupCurrencyResponse response;
  response.UserId = player.UserId;
  response.Income = std::max(amount, -purse);
  response.TotalMoney = purse += response.Income;

  m_Inventory.Send(Message::PickupCurrencyResponse, player.UserId, response);
  m_Inventory.SendToSpectatorsOf(Message::PickupCurrencyResponse, player.UserId, response);
  const auto& spectators = m_Roster.Cache().SpectatorAddress;
  const auto watchers = spectators.find(player.UserId);
  for (const auto& [roomId, party] : m_Parties.Observers()) {
    const int32_t first = party->UserGameDataList[0]->Data->UserId;
    if (watchers != spectators.end() && watchers->second.contains(first)) continue;
    m_Inventory.Send(Message::PickupCurrencyResponse, first, response);
  }

  DynamicStatistics& tallies = player.Actor->Dynamic();
  if (response.Income < 0) tallies.UseCurrencyAmount[MoneyId] -= response.Income;
  if (response.Income > 0)
    tallies.CollectAmount[ItemGroupType::Currency][MoneyId] += response.Income;
}

void PlayerItems::Stow(const Player& player, const net::SlotData& slot) {
  const Stack stack = NewStack(slot, player);
  BackpackOf(player).Append(InventorySource::Backpack, stack);
  m_Inventory.Send(Message::PickupItemResponse, player.UserId,
                   Pickup(InventoryResponseCode::Success, stack));
}

void PlayerItems::Equip(const Player& player, Stack stack) {
  Backpack backpack = BackpackOf(player);
  const auto row =
      Backpack::IsWearable(stack->ItemType) ? FindRow<data::Equipment>(stack->ItemId) : nullptr;
  if (!row || !backpack.HasSlot(row->SubType)) return;
  const EquipmentSubType slot = row->SubType;
  const bool isWeapon = slot == EquipmentSubType::Weapon;
  stack->ItemType = isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment;

  Unequip(player, slot, Leaving::IntoBackpack, true);
  if (slot == EquipmentSubType::Special) HoldRelic(player, true);
  // A new item names the place behind the last, so that the client takes nothing out of its list.
  if (!backpack.Holds(stack)) stack->SlotId = player.Detail->Inventory->BackpackList.Count();
  net::EquipItemResponse response;
  response.Item = stack;
  m_Inventory.Send(Message::EquipItemResponse, player.UserId, response);
  BroadcastEquipment(player, stack->ItemId, true);

  backpack.Equip(slot, stack);
  if (isWeapon) {
    m_Classes.OnEquipWeapon(player, stack->ItemId);
  } else {
    player.Actor->EquipEquipment(stack->ItemId);
  }
}

void PlayerItems::Unequip(const Player& player, EquipmentSubType slot, Leaving leaving,
                          bool isReplace) {
  Backpack backpack = BackpackOf(player);
  const Stack stack = backpack.Unequip(slot);
  if (!stack) return;
  if (slot != EquipmentSubType::Weapon) {
    player.Actor->UnequipEquipment(stack->ItemId);
    BroadcastEquipment(player, stack->ItemId, false);
  } else if (!isReplace) {
    m_Classes.OnEquipWeapon(player, PlayableWeapons::m_DefaultWeapon);
  }
  if (slot == EquipmentSubType::Special) HoldRelic(player, false);

  const bool isKept = leaving == Leaving::IntoBackpack && MayKeepSpare(slot, player);
  if (isKept) {
    backpack.Append(InventorySource::Backpack, stack);
  } else if (leaving != Leaving::Sold) {
    OnDropItemRequest(*stack, player);
  }
  net::UnequipItemResponse response;
  response.Code = InventoryResponseCode::Success;
  response.SubType = slot;
  response.Item = stack;
  response.DropOnly = !isKept;
  m_Inventory.Send(Message::UnequipItemResponse, player.UserId, response);
}

void PlayerItems::BroadcastEquipment(const Player& player, int32_t itemId, bool isEquip) {
  net::EquipItemBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.ItemId = itemId;
  broadcast.IsEquip = isEquip;
  m_Inventory.SendToAll(Message::EquipItemBroadcast, broadcast, player.Address);
}

// Everybody sees who holds a relic, and the holder drops it in dying.
void PlayerItems::HoldRelic(const Player& player, bool isHeld) {
  framework::ZarnFramework::GetSystem<VornMapSystem>()->AlwaysActiveUser(player.UserId, isHeld);
  player.Actor->OnHoldRelic.RemoveAll(this);
  if (!isHeld) return;
  player.Actor->Dynamic().ChampionBoxAmount = 1;
  player.Actor->OnHoldRelic.Add(this, [this, userId = player.UserId] {
    Unequip(m_Roster.Find(userId).value(), EquipmentSubType::Special, Leaving::OntoMap, false);
  });
}

void PlayerItems::Drop(const Player& player, Stack stack, int32_t quantity, bool isSpawn) {
  net::SlotData dropped(*stack);
  if (quantity > 0 && quantity < stack->Quantity) dropped.Quantity = quantity;
  BackpackOf(player).Take(stack, dropped.Quantity);
  if (isSpawn) OnDropItemRequest(dropped, player);

  net::DropItemResponse response;
  response.InventorySource = dropped.Source;
  response.ItemGroupType = dropped.ItemType;
  response.ItemId = uint16_t(dropped.ItemId);
  response.SlotId = uint8_t(dropped.SlotId);
  response.Quantity = uint8_t(dropped.Quantity);
  m_Inventory.Send(Message::DropItemResponse, player.UserId, response);
}

void PlayerItems::DropSurplus(const Player& player) {
  const net::InventoryData& inventory = *player.Detail->Inventory;
  while (inventory.BackpackList.Count() > inventory.BackpackUnlockCapacity) {
    Drop(player, inventory.BackpackList.Items().back(), 0);
  }
}

void PlayerItems::OnDropItemRequest(const net::SlotData& stack, const Player& player) {
  OnDrop(stack, net::Position(player.Actor->Position()));
}

int32_t PlayerItems::GetSpecialEquipmentId(const Player& player) {
  const Stack relic = BackpackOf(player).Equipped(EquipmentSubType::Special);
  return relic ? relic->ItemId : 0;
}

}  // namespace battle::server
