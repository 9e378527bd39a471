#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

// The inventories of an account.
ENUM(InventoryType, int32_t, Fashion, Equipment, Appearance, Market, Card, LootBox, Material,
     Utility, Empty);

// Put the account item UID of inventory type InvetoryType on class ClassId, into target slot
// SlotId.
struct HallEquipItemRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t UID = 0;
  InventoryType InvetoryType = {};
  int16_t SlotId = 0;
  FIELDS(ClassId, UID, AS(Wire::Name, InvetoryType), SlotId)
};

// The new appearance, the equipped item and its inventory.
struct HallEquipItemResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserItem> UserItem;
  Shared<net::UserInventory> UserInventory;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserItem, UserInventory)
};

// Another player's appearance changed by an equip.
struct HallEquipItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// Take the account item UID off class ClassId.
struct HallUnequipItemRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t UID = 0;
  net::InventoryType InventoryType = {};
  FIELDS(ClassId, UID, AS(Wire::Name, InventoryType))
};

// The new appearance and the item taken off.
struct HallUnequipItemResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserItem> UserItem;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserItem)
};

// Another player's appearance changed by an unequip.
struct HallUnequipItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// Put a skin item on a class.
struct EquipSkinRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t ItemUID = 0;
  FIELDS(ClassId, ItemUID)
};

// The new appearance and the class's loadout.
struct EquipSkinResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserLoadout> UserLoadout;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserLoadout)
};

// Another player's skin changed.
struct EquipSkinBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// Choose the class whose loadout the player shows.
struct UserSelectLoadoutRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  FIELDS(ClassId)
};

// The appearance after the choice.
struct UserSelectLoadoutResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(BASE(EmptyResponse), UserAppearance)
};

// Another player changed loadout.
struct UserSelectLoadoutBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// An account item (UID, inventory type name ItemType) expired; Appearance is the player's
// appearance afterwards.
struct ItemExpireBroadcast : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  std::string ItemType;
  Shared<UserAppearance> Appearance;
  FIELDS(UID, ItemType, Appearance)
};

// Sell Amount of an account item.
struct SellItemRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  InventoryType InvetoryType = {};
  int32_t Amount = 0;
  FIELDS(UID, AS(Wire::Name, InvetoryType), Amount)
};

// The changed inventory and the player's money.
struct SellItemResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), UserInventory, CurrencyList)
  Shared<net::UserItem> UserItem;
};

// Turn a rented item into an owned one.
struct UserConvertRentalItemRequest : ZarnIUdpRakNetMessage {
  int32_t ItemUId = 0;
  net::InventoryType InventoryType = {};
  FIELDS(ItemUId, AS(Wire::Name, InventoryType))
};

// The changed inventory.
struct UserConvertRentalItemResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  FIELDS(BASE(EmptyResponse), Inventory)
};

}  // namespace net
