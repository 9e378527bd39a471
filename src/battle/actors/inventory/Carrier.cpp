/*
 * Carries out a player's inventory actions and turns their outcome into answers for the deriving
 * class. PickUp sends wearable items to Equip and the others to PickUpStack. Equip calls Unequip
 * first, so a swap produces an unequip answer followed by an equip answer. The lists are changed
 * through m_Backpack, while m_Inventory is read for counts and capacities. Units or equipment that
 * find no place are handed to PutOnMap.
 */
#include "battle/actors/inventory/Carrier.h"

#include <algorithm>
#include <climits>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle {

using data::GameConfigModel;
using net::EquipmentSubType;
using net::InventoryResponseCode;
using net::InventorySource;
using net::ItemGroupType;

namespace {

net::PickupItemResponse Pickup(InventoryResponseCode code, Carrier::Stack item) {
  net::PickupItemResponse response;
  response.Code = code;
  response.Item = std::move(item);
  return response;
}

}  // namespace

void Carrier::PickUp(const net::SlotData& slot, int32_t extraStackSize) {
  Backpack::IsWearable(slot.ItemType) ? Equip(NewStack(slot)) : PickUpStack(slot, extraStackSize);
}

void Carrier::PickUpStack(const net::SlotData& slot, int32_t extraStackSize) {
  const auto item = InventoryHelper::GetData(slot);
  // Without a row for the item, nothing is stored, dropped or answered.
  if (!item) return;
  const bool isItem = slot.ItemType == ItemGroupType::Item;
  // Extra units count for consumables alone, and the limit is at least 1. With a MaxStack of 5 and
  // 3 extra units, a consumable stack holds 8 and a material stack 5.
  const Backpack::Pickup pickup =
      m_Backpack.PickUp(slot.ItemId, slot.ItemType, slot.Quantity,
                        {.StackSize = std::max(item->MaxStack + (isItem ? extraStackSize : 0), 1),
                         .Room = RoomFor(slot.ItemType)});

  const InventoryResponseCode added = isItem || slot.ItemType == ItemGroupType::Material
                                          ? InventoryResponseCode::Success
                                          : InventoryResponseCode::SuccessWithForceEquip;
  for (const auto& [stack, isNew] : pickup.Changes) {
    Answer(Pickup(isNew ? added : InventoryResponseCode::Update, stack));
  }
  if (pickup.LeftOver == 0) return;
  // The stored units have been answered by now, so this answer concerns the rest alone. If 12
  // units arrive and 8 fit, a new stack of 4 goes to the map.
  Answer(Pickup(InventoryResponseCode::InventoryFull, nullptr));
  const Stack rest = NewStack(slot);
  rest->Quantity = pickup.LeftOver;
  PutOnMap(*rest);
}

void Carrier::Stow(const net::SlotData& slot) {
  const Stack stack = NewStack(slot);
  m_Backpack.Append(InventorySource::Backpack, stack);
  Answer(Pickup(InventoryResponseCode::Success, stack));
}

void Carrier::Equip(Stack stack) {
  // The row decides the slot and, below, the group, whatever group the stack came with. An item
  // that is not wearable, has no row or finds no such slot changes nothing.
  const auto row = Backpack::IsWearable(stack->ItemType)
                       ? data::FindRow<data::Equipment>(stack->ItemId)
                       : nullptr;
  if (!row || !m_Backpack.HasSlot(row->SubType)) return;
  const EquipmentSubType slot = row->SubType;
  const bool isWeapon = slot == EquipmentSubType::Weapon;
  stack->ItemType = isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment;

  // Must run before the SlotId is worked out, because the old item may be appended to the backpack
  // and raise its count. With isReplace set, a default weapon gives way too, and no default is
  // wielded in between.
  Unequip(slot, Leaving::IntoBackpack, true);
  OnPuttingOn(slot, stack->ItemId);
  // A new item gets the position after the last one, so that the client removes nothing from its
  // list.
  if (!m_Backpack.Holds(stack)) stack->SlotId = m_Inventory.BackpackList.Count();
  net::EquipItemResponse response;
  response.Item = stack;
  Answer(response);

  // The answer above goes out while a listed stack is still in its list, so its SlotId names the
  // position it leaves.
  m_Backpack.Equip(slot, stack);
  isWeapon ? Wield(stack->ItemId) : OnPutOn(slot, stack->ItemId);
}

void Carrier::Unequip(EquipmentSubType slot, Leaving leaving, bool isReplace) {
  if (!isReplace && leaving != Leaving::Sold && HoldsDefaultWeapon(slot)) return;
  const Stack stack = m_Backpack.Unequip(slot);
  if (!stack) return;
  if (slot != EquipmentSubType::Weapon) {
    OnTakenOff(slot, stack->ItemId);
  } else if (!isReplace) {
    Wield(InventoryHelper::DEFAULT_WEAPON_ID);
  }

  const bool isKept = leaving == Leaving::IntoBackpack && MayKeepSpare(slot);
  if (isKept) {
    m_Backpack.Append(InventorySource::Backpack, stack);
  } else if (leaving != Leaving::Sold) {
    PutOnMap(*stack);
  }
  net::UnequipItemResponse response;
  response.Code = InventoryResponseCode::Success;
  response.SubType = slot;
  response.Item = stack;
  // Also true for a sale, where the stack goes neither to the backpack nor to the map.
  response.DropOnly = !isKept;
  Answer(response);
}

void Carrier::Drop(Stack stack, int32_t quantity, bool isSpawn) {
  // Works on a copy, because Take changes the listed stack while the map and the answer need the
  // units that left. Of 10 units, a quantity of 3 drops 3, while 0 or 12 drops all 10.
  net::SlotData dropped(*stack);
  if (quantity > 0 && quantity < stack->Quantity) dropped.Quantity = quantity;
  m_Backpack.Take(stack, dropped.Quantity);
  if (isSpawn) PutOnMap(dropped);

  net::DropItemResponse response;
  response.InventorySource = dropped.Source;
  response.ItemGroupType = dropped.ItemType;
  response.ItemId = uint16_t(dropped.ItemId);
  response.SlotId = uint8_t(dropped.SlotId);
  response.Quantity = uint8_t(dropped.Quantity);
  Answer(response);
}

// The SlotId is the position after the last stack, so it fits the list only if the stack is
// appended before anything else changes there.
Carrier::Stack Carrier::NewStack(const net::SlotData& slot) const {
  const auto stack = Stack::New(InventorySource::Backpack, m_Inventory.BackpackList.Count(),
                                slot.ItemId, slot.ItemType, slot.Quantity, 0.0F);
  stack->ParentUID = -1;
  return stack;
}

// In stacks. The list of materials grows when it is full, unless the settings forbid it.
int32_t Carrier::RoomFor(ItemGroupType group) const {
  if (group != ItemGroupType::Material) return m_Inventory.BackpackUnlockCapacity;
  const GameConfigModel& config = GameConfigModel::I();
  return config.FillMaterialCapacity >= 1 ? INT32_MAX : config.MaterialCapacity;
}

bool Carrier::AllowsSpare(EquipmentSubType slot) const {
  const GameConfigModel& config = GameConfigModel::I();
  return slot == EquipmentSubType::Weapon ? config.AllowMultipleWeapon
                                          : config.AllowMultipleEquipment;
}

// With a capacity of 10 and 10 stacks, the old item makes 11, and Equip then takes the new one out
// again, which leaves 10.
bool Carrier::MayKeepSpare(EquipmentSubType slot) const {
  // One additional stack is allowed, because in a swap the new item leaves the backpack afterwards.
  return AllowsSpare(slot) &&
         m_Inventory.BackpackList.Count() <= m_Inventory.BackpackUnlockCapacity;
}

bool Carrier::HoldsDefaultWeapon(EquipmentSubType slot) const {
  const Stack worn = m_Backpack.Equipped(slot);
  return worn && slot == EquipmentSubType::Weapon &&
         worn->ItemId == InventoryHelper::DEFAULT_WEAPON_ID;
}

}  // namespace battle
