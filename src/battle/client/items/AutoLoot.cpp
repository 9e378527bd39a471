#include "battle/client/items/AutoLoot.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/GearComparison.h"
#include "battle/client/items/OwnInventory.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {
namespace {

using framework::PickUpType;

bool HasPartialStack(const OwnInventory& inventory, int32_t itemId) {
  int quantity = 0;
  for (const OwnInventory::Slot& stack : inventory.BackpackItemList) {
    if (stack->ItemId == itemId) quantity += stack->Quantity;
  }
  const auto item = InventoryHelper::GetItem(itemId);
  return item && item->MaxStack > 0 && quantity % item->MaxStack != 0;
}

}  // namespace

bool IsUpgrade(const net::SlotData& loot, const OwnInventory& inventory) {
  const auto candidate = InventoryHelper::GetEquipment(loot.ItemId);
  return candidate && GearComparison(inventory, *candidate).IsBetter;
}

bool IsWantedForAutoLoot(const net::SlotData& loot, const OwnInventory& inventory,
                         const PickUpSettings& settings) {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  switch (loot.ItemType) {
    case net::ItemGroupType::Weapon:
      if (settings.WeaponPickupType == PickUpType::Manual) return false;
      return IsUpgrade(loot, inventory) || (inventory.HasRoom() && config.AllowMultipleWeapon);
    case net::ItemGroupType::Equipment:
      if (settings.EquipmentPickupType == PickUpType::Manual) return false;
      if (inventory.HasRoom() && config.AllowMultipleEquipment) return true;
      return settings.EquipmentPickupType == PickUpType::AutoThenEquip &&
             IsUpgrade(loot, inventory);
    case net::ItemGroupType::Item:
      if (settings.ConsumablePickupType == PickUpType::Manual) return false;
      return inventory.HasRoom() || HasPartialStack(inventory, loot.ItemId);
    default:
      return false;
  }
}

}  // namespace battle::client
