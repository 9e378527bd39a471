/*
 * Resets and searches the containers that hold what the player owns and wears. Clear works in
 * place on the outer collections, so that their holders see them empty. The lookups hand out the
 * same shared lists and slots that the inventory uses, not copies, so a change made through a
 * result is a change to the inventory.
 */
#include "economy/inventory/HallInventory.h"

#include <algorithm>

namespace economy {

using net::InventoryData;
using net::ItemGroupType;

void HallInventory::Clear() {
  for (const net::EquipmentPart part : InventoryData::EquipmentFashionDictType) {
    // Only the outer dictionary survives. A ClassSlots that was fetched for a part earlier no
    // longer belongs to the inventory after this.
    EquipmentLoadoutDict.Set(part, InventoryData::ClassSlots::New());
    SkinLoadoutDict.Set(part, InventoryData::ClassSlots::New());
  }
  for (const net::EquipmentPart part : InventoryData::EquipmentCardDictType) {
    EquipmentCardDict.Set(part, InventoryData::ClassSlots::New());
  }
  HairstyleList.Clear();
  UniformList.Clear();
  // The braces copy the handles and not their contents, so each Clear still reaches the
  // inventory's own list.
  for (const Slots& list : {BackpackFashionList, BackpackCardList, BackpackLootBoxList,
                            BackpackMaterialList, BackpackUtilityList, MailInventoryList}) {
    list.Clear();
  }
}

Slots HallInventory::GetBackpackByItemGroupType(ItemGroupType group) const {
  switch (group) {
    case ItemGroupType::Fashion:
      return BackpackFashionList;
    case ItemGroupType::Material:
      return BackpackMaterialList;
    case ItemGroupType::Card:
      return BackpackCardList;
    case ItemGroupType::LootBox:
      return BackpackLootBoxList;
    case ItemGroupType::Utility:
      return BackpackUtilityList;
    default:
      return nullptr;
  }
}

bool HallInventory::OwnsFashion(int32_t itemId) const {
  const auto isSuch = [itemId](const SlotRef& slot) {
    // An ExpireDate of 0 means permanent. A rented piece with any other date does not count, and
    // the search goes on, because a permanent one may follow.
    return slot && slot->ItemId == itemId && slot->ExpireDate == 0;
  };
  if (std::ranges::any_of(BackpackFashionList, isSuch)) return true;
  for (const auto& [part, classes] : EquipmentLoadoutDict) {
    for (const auto& [classId, slot] : classes) {
      if (isSuch(slot)) return true;
    }
  }
  return false;
}

// The id must lie within 0 to 255: it is stored as a uint8_t, but the search compares it with the
// full value.
net::UserLoadout& HallInventory::LoadoutOf(int32_t classId) {
  for (const auto& loadout : UserLoadoutList) {
    if (loadout->ClassId == classId) return *loadout;
  }
  const auto loadout = engine::New<net::UserLoadout>();
  loadout->ClassId = uint8_t(classId);
  UserLoadoutList.Add(loadout);
  return *loadout;
}

// Both steps can miss: the part may have no dictionary, or its dictionary no entry for the class.
SlotRef HallInventory::WornBy(const Worn& worn, net::EquipmentPart part, int32_t classId) {
  const auto* classes = worn.Find(part);
  const SlotRef* slot = classes != nullptr ? classes->Find(classId) : nullptr;
  return slot != nullptr ? *slot : nullptr;
}

}  // namespace economy
