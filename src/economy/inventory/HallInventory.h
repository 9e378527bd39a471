#pragma once

#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/item/UserInventory.h"

namespace economy {

using SlotRef = engine::Shared<net::SlotData>;
using Slots = net::InventoryData::SlotList;
using Items = engine::List<engine::Shared<net::UserItem>>;
// The item worn on each part, by class id.
using Worn = engine::Dict<net::EquipmentPart, net::InventoryData::ClassSlots>;

// Everything that the player owns and wears between matches. Screens may keep the collections:
// except for the loadout list, they are only refilled and never replaced.
struct HallInventory {
  Worn EquipmentLoadoutDict = Worn::New();
  Worn SkinLoadoutDict = Worn::New();  // hair style on UpperHead, uniform on UpperBody
  Worn EquipmentCardDict = Worn::New();
  engine::List<engine::Shared<net::UserLoadout>> UserLoadoutList;
  Items HairstyleList = Items::New();
  Items UniformList = Items::New();
  Slots BackpackFashionList = Slots::New();
  Slots BackpackCardList = Slots::New();
  Slots BackpackLootBoxList = Slots::New();  // also gacha tickets
  Slots BackpackMaterialList = Slots::New();
  Slots BackpackUtilityList = Slots::New();
  Slots MailInventoryList = Slots::New();  // a copy of each item that can be sent as a gift

  // Empties everything. Afterwards each part has an empty dictionary.
  void Clear();
  // None for groups without a backpack, such as Equipment and GachaponTicket.
  Slots GetBackpackByItemGroupType(net::ItemGroupType group) const;
  // Whether the player owns a piece of fashion permanently, in the backpack or on any class.
  bool OwnsFashion(int32_t itemId) const;
  // Creates an empty loadout if the class has none.
  net::UserLoadout& LoadoutOf(int32_t classId);
  // None if the class wears nothing on this part.
  static SlotRef WornBy(const Worn& worn, net::EquipmentPart part, int32_t classId);
};

}  // namespace economy
