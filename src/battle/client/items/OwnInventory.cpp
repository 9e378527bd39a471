/*
 * Applies the answers of the match to the client's copy of the carried items. An answer about a
 * stack is usually matched to its record by list, slot and item id, then the record is changed
 * through a Backpack made over the shared lists, and OnChanged is raised at the end. Slot ids are
 * positions, so answers must be applied in the order in which they arrive. New gear can also raise
 * a wish to equip or drop it, which leads to another request and leaves the copy as it is.
 */
#include "battle/client/items/OwnInventory.h"

#include <algorithm>

#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/GearComparison.h"
#include "battle/client/items/VornCooldownManager.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "net/protocol/inventory/BridgeItem.h"

namespace battle::client {

using net::EquipmentSubType;
using net::InventoryResponseCode;
using net::InventorySource;
using net::ItemGroupType;

namespace {

// The client has only two lists: one for materials, and one for everything else.
InventorySource ListOf(InventorySource source) {
  return source == InventorySource::Material ? source : InventorySource::Backpack;
}

}  // namespace

OwnInventory::OwnInventory() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  // These capacities live in InventoryHelper, outside this object, and grow during a match. A new
  // inventory has to set them back.
  InventoryHelper::Unlocked().BackpackUnlockCapacity = config.BackpackCapacity;
  InventoryHelper::Unlocked().BackpackUnlockMaterialCapacity = config.MaterialCapacity;
  InventoryHelper::Current().BackpackMaxMaterialCapacity = config.MaterialCapacity;
  // Both names now refer to the same list objects, so an operation on m_Carried shows in the
  // public lists. Replacing a list here instead of refilling it would break that link.
  m_Carried.BackpackList = BackpackItemList;
  m_Carried.BackpackMaterialList = BackpackMaterialList;
  // Each place has a record from the start, so the handlers can use Contains to tell a known place
  // from an unknown one.
  for (const EquipmentSubType place : net::InventoryData::EquipmentDictType) {
    EquipmentItemDict.Set(place, Slot::New());
  }
}

int OwnInventory::Capacity() const {
  return InventoryHelper::Unlocked().BackpackUnlockCapacity;
}

int OwnInventory::MaterialCapacity() const {
  return InventoryHelper::Unlocked().BackpackUnlockMaterialCapacity;
}

bool OwnInventory::Holds(const Slot& item) {
  return Backpack(m_Carried).Holds(item);
}

int32_t OwnInventory::EquippedId(EquipmentSubType place) const {
  const Slot* item = EquipmentItemDict.Find(place);
  // An id below 0 becomes 0, so callers have one value to test for an empty place.
  return item != nullptr ? std::max((*item)->ItemId, 0) : 0;
}

int32_t OwnInventory::HeldId(EquipmentSubType place) const {
  const int32_t itemId = EquippedId(place);
  return itemId == 0 && place == EquipmentSubType::Weapon ? InventoryHelper::DEFAULT_WEAPON_ID
                                                          : itemId;
}

void OwnInventory::LoadInventory(const net::InventoryData& inventory) {
  // An open swap refers to places from before the load. Dropping it also lets the waiting requests
  // go on.
  m_Swap.reset();
  SetMoney(inventory.Currency);
  const auto load = [](const Slots& own, const Slots& received) {
    const Slots items = received ? received.Clone() : Slots::New();  // May be the same list.
    own.Clear();
    for (const Slot& item : items) {
      if (!item) continue;
      // Empty entries leave no gap: for a list of item, nothing, item, the second item gets slot
      // 1. The count before adding is the index that the record will have.
      item->SlotId = own.Count();
      own.Add(item);
    }
  };
  load(BackpackItemList, inventory.BackpackList);
  load(BackpackMaterialList, inventory.BackpackMaterialList);
  MirrorCooldowns();
  // First the quick slots move to the new records of the items they had, which keeps the player's
  // layout. Only then are the stacks offered to slots that are still free.
  m_QuickSlots.Rebind();
  for (const Slot& item : BackpackItemList) m_QuickSlots.UpdateQuickSlotOnPickupItem(item);

  for (const EquipmentSubType place : net::InventoryData::EquipmentDictType) {
    const Slot* worn = inventory.EquipmentDict ? inventory.EquipmentDict.Find(place) : nullptr;
    const bool isWorn = worn != nullptr && *worn && (*worn)->ItemId > 0;
    // Places missing from the data get a fresh record, so that nothing worn before the load
    // remains.
    EquipmentItemDict.Set(place, isWorn ? *worn : Slot::New());
  }
  GrowPouch();
  OnChanged();
}

void OwnInventory::SetMoney(int32_t total) {
  m_Money = total;
  OnMoneyChanged(total);
}

void OwnInventory::SetCapacity(int slots, int cartSlots) {
  InventoryHelper::Unlocked().BackpackUnlockCapacity = slots;
  m_CartSlots = cartSlots;
  m_HasClassCapacity = true;
  OnChanged();
}

void OwnInventory::OnInventoryPickupItemResponse(const net::PickupItemResponse& response) {
  if (IsBadInventoryResponse(response.Code) || !response.Item) return;
  const net::SlotData& item = *response.Item;
  if (response.Code != InventoryResponseCode::Update) {
    // Any accepted code other than Update means a new record. It is a clone, so that the inventory
    // does not share it with the response.
    AddStack(response.Item.Clone(), response.Code == InventoryResponseCode::SuccessWithForceEquip);
  } else if (const Slot stack = Find(item.Source, item.SlotId, item.ItemId)) {
    // The answer carries the new total, not the gain. If the stack had 3 and the answer says 5,
    // the stack becomes 5 and the event gets 3.
    OnPickedUp(item, std::exchange(stack->Quantity, item.Quantity));
  }
  OnChanged();
}

// Everything that the rules have added must be added here as well, even beyond the capacity. A
// missing record would change all later slot ids.
void OwnInventory::AddStack(const Slot& item, bool mustEquip) {
  const auto description = InventoryHelper::GetData(item->ItemId, item->ItemType);
  if (!description) return;
  // The record has to be in the list before a wish to equip or drop is raised, because
  // ItemRequests skips items that the inventory does not hold.
  Append(item);
  MirrorCooldowns();
  OnPickedUp(*item, 0);

  const bool isGear = Backpack::IsWearable(item->ItemType);
  if (mustEquip || (isGear && WantsToEquip(*item))) {
    OnWantsEquip(item);
  } else if (isGear && BackpackItemList.Count() > Capacity()) {
    // The new record is already counted here. With a capacity of 10, the tenth piece stays and the
    // eleventh is to be dropped.
    OnWantsDrop(item);
  } else if (item->ItemType == ItemGroupType::Item) {
    m_QuickSlots.UpdateQuickSlotOnPickupItem(item);
  }
  GrowPouch();
}

bool OwnInventory::WantsToEquip(const net::SlotData& item) const {
  const framework::VornSettingLocalCache* settings = framework::Settings();
  const auto equipment = InventoryHelper::GetEquipment(item.ItemId);
  if (settings == nullptr || !equipment) return false;
  const framework::PickUpType setting = equipment->SubType == EquipmentSubType::Weapon
                                            ? settings->Data.WeaponPickupType
                                            : settings->Data.EquipmentPickupType;
  // The comparison looks at what is worn, so it does not matter that the new item is already in
  // the backpack.
  return setting == framework::PickUpType::AutoThenEquip &&
         GearComparison(*this, *equipment).IsBetter;
}

void OwnInventory::GrowPouch() {
  const int step = data::GameConfigModel::I().FillMaterialCapacity;
  // Keeps at least one step of free places. With a step of 5, a capacity of 20 and 16 stacks, 21
  // exceeds 20, so the capacity becomes 25. A step of 0 has to be excluded, as the loop could then
  // run forever.
  while (step > 0 && BackpackMaterialList.Count() + step > MaterialCapacity()) {
    InventoryHelper::Unlocked().BackpackUnlockMaterialCapacity += step;
    InventoryHelper::Current().BackpackMaxMaterialCapacity += step;
  }
}

void OwnInventory::OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& response) {
  // While this event runs, Money() still gives the old total.
  OnIncome(response.Income);
  SetMoney(response.TotalMoney);
}

void OwnInventory::OnInventoryFinishUseItem(const net::SlotData& used) {
  const Slot stack = Find(used.Source, used.SlotId, used.ItemId);
  if (!stack || stack->ItemType != ItemGroupType::Item) return;
  VornCooldownManager::I().StartItemCooldown(used.ItemId);
  // The answer tells what is left. A stack of 5 with 4 left loses 1.
  Take(stack, stack->Quantity - used.Quantity);
  // Runs after the cooldown has started, so that other stacks of the same item show it too.
  MirrorCooldowns();
  OnUsed(*stack);
  OnChanged();
}

void OwnInventory::OnInventoryEquipItemResponse(const net::EquipItemResponse& response) {
  if (!response.Item) return;
  const Slot item = response.Item.Clone();
  const auto description = InventoryHelper::GetData(item->ItemId, item->ItemType);
  if (!description || !EquipmentItemDict.Contains(description->SubType)) return;
  // The stack is looked up by the place it came from, so this must happen before the source and
  // slot are overwritten below.
  if (const Slot stack = Find(item->Source, item->SlotId, item->ItemId))
    Take(stack, stack->Quantity);
  item->Source = InventorySource::Equipment;
  // A worn record has its place as slot id, not a position in a list.
  item->SlotId = int32_t(description->SubType);
  EquipmentItemDict.Set(description->SubType, item);
  OnEquipmentChanged(description->SubType, item->ItemId, true);
  OnChanged();
}

void OwnInventory::OnInventoryUnequipItemResponse(const net::UnequipItemResponse& response) {
  if (IsBadInventoryResponse(response.Code)) return;
  if (!response.Item || !EquipmentItemDict.Contains(response.SubType)) return;
  EquipmentItemDict.Set(response.SubType, Slot::New());
  // With DropOnly the piece leaves the character without passing through the backpack.
  if (!response.DropOnly) {
    const Slot item = response.Item.Clone();
    // Later requests for this item send its source, so it must no longer say Equipment.
    item->Source = InventorySource::Backpack;
    Append(item);
  }
  // The place is already empty here, so listeners that ask for the equipped id get 0.
  OnEquipmentChanged(response.SubType, response.Item->ItemId, false);
  OnChanged();
}

void OwnInventory::OnInventoryDropItemResponse(const net::DropItemResponse& response) {
  // For worn gear, ItemRequests has raised OnDropped when asking, and the place is emptied by an
  // unequip answer.
  if (response.InventorySource == InventorySource::Equipment) return;
  OnDropped(response.ItemId);
  const Slot stack = Find(response.InventorySource, response.SlotId, response.ItemId);
  if (!stack) return;
  Take(stack, response.Quantity);
  OnChanged();
}

void OwnInventory::OnInventoryMoveItemResponse(const net::MoveItemResponse& response) {
  if (IsBadInventoryResponse(response.Code) || !response.Item || !response.OldItem) return;
  const net::SlotData& old = *response.OldItem;
  const Slot stack = Find(old.Source, old.SlotId, old.ItemId);
  if (!stack) return;
  Backpack(m_Carried).Remove(stack);
  // Append chooses the list by the source, so the new one must be set first. Backpack and cart
  // share a list, and a move between them still takes the record out and appends it again.
  stack->Source = response.Item->Source;
  stack->Quantity = response.Item->Quantity;
  Append(stack);
  OnChanged();
}

void OwnInventory::OnInventorySortItemResponse(const net::SortItemResponse& response) {
  // The swap is closed even if it was refused, because ItemRequests sends nothing more while one
  // is open.
  const auto swap = std::exchange(m_Swap, std::nullopt);
  if (!swap || !response.Success) return;
  if (Backpack(m_Carried).Swap(swap->first, swap->second)) OnChanged();
}

void OwnInventory::RemoveSold(int32_t itemId, ItemGroupType group, int quantity) {
  const Slot smallest =
      Backpack(m_Carried).FindSmallest(InventorySource::Backpack, itemId, group, quantity);
  // Stacks are not combined. Of stacks of 3, 8 and 5, a sale of 4 uses the one of 5 and leaves 1.
  // If no single stack has enough, nothing changes.
  if (!smallest) return;
  Take(smallest, quantity);
  OnChanged();
}

void OwnInventory::Update() {
  MirrorCooldowns();
  m_QuickSlots.Update();
}

void OwnInventory::MirrorCooldowns() {
  const VornCooldownManager& cooldowns = VornCooldownManager::I();
  for (const Slot& stack : BackpackItemList) {
    if (stack->ItemType != ItemGroupType::Item) continue;
    stack->Cooldown = cooldowns.GetCurrentItemCooldownById(stack->ItemId);
  }
}

OwnInventory::Slot OwnInventory::Find(InventorySource source, int slotId, int32_t itemId) {
  const Slot stack = Backpack(m_Carried).At(ListOf(source), slotId);
  // Slots shift when a stack goes, so the item id is compared too. Otherwise a late answer could
  // change whichever stack has moved up.
  return stack && stack->ItemId == itemId ? stack : nullptr;
}

bool OwnInventory::IsBadInventoryResponse(InventoryResponseCode code) {
  using enum InventoryResponseCode;
  const bool isBad = code != Success && code != Update && code != SuccessWithForceEquip;
  // Asking also reports the refusal, so call this just once for each answer.
  if (isBad) OnRefused(code);
  return isBad;
}

void OwnInventory::Append(const Slot& item) {
  Backpack(m_Carried).Append(ListOf(item->Source), item);
}

void OwnInventory::Take(const Slot& item, int quantity) {
  Backpack(m_Carried).Take(item, quantity);
  // A stack that is used up leaves its quick slot, which starts the wait for a refill. One that is
  // only smaller keeps its slot.
  if (item->Quantity <= 0) m_QuickSlots.Remove(m_QuickSlots.GetQuickSlotId(item));
}

}  // namespace battle::client
