/*
 * Judges a piece of loot against the player's inventory, settings and match config. The automatic
 * pickup check builds on the other two: gear is weighed by whether it is an upgrade, consumables
 * by whether they fit. The functions change nothing and keep no result, so the answer holds only
 * until the inventory changes.
 */
#include "battle/client/items/AutoLoot.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/GearComparison.h"
#include "battle/client/items/OwnInventory.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {
namespace {

using framework::PickUpType;

bool HasPartialStack(const OwnInventory::Slots& stacks, int32_t itemId) {
  const auto item = InventoryHelper::GetItem(itemId);
  if (!item) return false;
  const CharacterRef self = LocalCharacter();
  const bool isConsumable = item->Type != net::ItemType::Material;
  // Anything but a material gets the character's own bonus on top of the table's limit. With
  // MaxStack 5 and a bonus of 2, a stack of 6 still takes more, while a stack of 7 is full.
  // Without a local character the bonus is 0.
  const int extra = self && isConsumable ? self->Static().ItemMaxStack : 0;
  return std::ranges::any_of(stacks, [&](const OwnInventory::Slot& stack) {
    return stack->ItemId == itemId && stack->Quantity < item->MaxStack + extra;
  });
}

}  // namespace

bool IsUpgrade(const net::SlotData& loot, const OwnInventory& inventory) {
  const auto candidate = InventoryHelper::GetEquipment(loot.ItemId);
  return candidate && GearComparison(inventory, *candidate).IsBetter;
}

bool HasRoomFor(const net::SlotData& loot, const OwnInventory& inventory) {
  switch (loot.ItemType) {
    case net::ItemGroupType::Item:
      return inventory.HasRoom() || HasPartialStack(inventory.BackpackItemList, loot.ItemId);
    case net::ItemGroupType::Material:
      return inventory.BackpackMaterialList.Count() < inventory.MaterialCapacity() ||
             HasPartialStack(inventory.BackpackMaterialList, loot.ItemId);
    default:
      return true;
  }
}

bool IsWantedForAutoLoot(const net::SlotData& loot, const OwnInventory& inventory,
                         const PickUpSettings& settings) {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  switch (loot.ItemType) {
    case net::ItemGroupType::Weapon:
      if (settings.WeaponPickupType == PickUpType::Manual) return false;
      // An upgrade is wanted even with a full backpack. Any other weapon needs both a free place
      // and a config that allows several.
      return IsUpgrade(loot, inventory) || (inventory.HasRoom() && config.AllowMultipleWeapon);
    case net::ItemGroupType::Equipment:
      if (settings.EquipmentPickupType == PickUpType::Manual) return false;
      // With a full backpack, only AutoThenEquip can still want the piece, and only as an upgrade.
      if (inventory.HasRoom() && config.AllowMultipleEquipment) return true;
      return settings.EquipmentPickupType == PickUpType::AutoThenEquip &&
             IsUpgrade(loot, inventory);
    case net::ItemGroupType::Item:
      return settings.ConsumablePickupType != PickUpType::Manual && HasRoomFor(loot, inventory);
    default:
      // Materials end here too, so this check never wants them, although HasRoomFor can judge
      // them.
      return false;
  }
}

}  // namespace battle::client
