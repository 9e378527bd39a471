#pragma once

#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/item/UserInventory.h"

namespace economy {

using SlotRef = engine::Shared<net::SlotData>;
using Slots = net::InventoryData::SlotList;
using Items = engine::List<engine::Shared<net::UserItem>>;
// What is worn on each part, by class id.
using Worn = engine::Dict<net::EquipmentPart, net::InventoryData::ClassSlots>;

// Everything that the player owns and wears between matches. But for the loadout list, the
// collections are refilled and never replaced, so screens may keep them.
struct HallInventory {
  Worn EquipmentLoadoutDict = Worn::New();
  Worn SkinLoadoutDict = Worn::New();  // the hair style on UpperHead, the uniform on UpperBody
  Worn EquipmentCardDict = Worn::New();
  engine::List<engine::Shared<net::UserLoadout>> UserLoadoutList;
  Items HairstyleList = Items::New();
  Items UniformList = Items::New();
  Slots BackpackFashionList = Slots::New();
  Slots BackpackCardList = Slots::New();
  Slots BackpackLootBoxList = Slots::New();  // also gacha tickets
  Slots BackpackMaterialList = Slots::New();
  Slots BackpackUtilityList = Slots::New();
  Slots MailInventoryList = Slots::New();  // one copy of each item that can be a gift

  // Empties everything; each part has an empty map afterwards.
  void Clear();
  // None for the groups without a backpack, Equipment and GachaponTicket among them.
  Slots GetBackpackByItemGroupType(net::ItemGroupType group) const;
  // Whether a piece of fashion is the player's for good, in the backpack or on any class.
  bool OwnsFashion(int32_t itemId) const;
  // A class that has no loadout yet gets an empty one.
  net::UserLoadout& LoadoutOf(int32_t classId);
  // None where the class wears nothing there.
  static SlotRef WornBy(const Worn& worn, net::EquipmentPart part, int32_t classId);
};

}  // namespace economy
