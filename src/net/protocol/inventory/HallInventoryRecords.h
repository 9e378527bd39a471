/*
 * Declares the messages with which a client changes what it wears, sells or rents outside a match.
 * Most actions pair a request with a response built on EmptyResponse, which returns the state that
 * has changed. Where the look changes, a broadcast carries a UserId and the new appearance,
 * because its receivers have to know whose look it is. The FIELDS lists, and not the declarations
 * alone, say which members belong to the message and in which order.
 */
#pragma once

#include <string>

#include "net/protocol/appearance/UserAppearance.h"
#include "net/protocol/appearance/UserLoadout.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

// The inventories of an account.
ENUM(InventoryType, int32_t, Fashion, Equipment, Appearance, Market, Card, LootBox, Material,
     Utility, Empty);

// Puts an item of the account into a slot of a class.
struct HallEquipItemRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t UID = 0;
  InventoryType InvetoryType = {};
  int16_t SlotId = 0;
  // The inventory type goes out as Wire::Name, so the enumerator names in the ENUM list above are
  // part of the protocol.
  FIELDS(ClassId, UID, AS(Wire::Name, InvetoryType), SlotId)
};

struct HallEquipItemResponse : EmptyResponse {
  // The type needs its net:: prefix because the member has the same name and hides it within the
  // struct.
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserItem> UserItem;
  Shared<net::UserInventory> UserInventory;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserItem, UserInventory)
};

// Another player has a new look.
struct HallEquipItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

struct HallUnequipItemRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t UID = 0;
  net::InventoryType InventoryType = {};
  FIELDS(ClassId, UID, AS(Wire::Name, InventoryType))
};

// Returns the look and the item but, unlike HallEquipItemResponse, no inventory.
struct HallUnequipItemResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserItem> UserItem;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserItem)
};

struct HallUnequipItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

struct EquipSkinRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  int32_t ItemUID = 0;
  FIELDS(ClassId, ItemUID)
};

struct EquipSkinResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  Shared<net::UserLoadout> UserLoadout;
  FIELDS(BASE(EmptyResponse), UserAppearance, UserLoadout)
};

struct EquipSkinBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// Chooses the class in which the player appears.
struct UserSelectLoadoutRequest : ZarnIUdpRakNetMessage {
  uint8_t ClassId = 0;
  FIELDS(ClassId)
};

// Only the appearance comes back; the loadout itself is not returned as it is for a skin.
struct UserSelectLoadoutResponse : EmptyResponse {
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(BASE(EmptyResponse), UserAppearance)
};

struct UserSelectLoadoutBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<net::UserAppearance> UserAppearance;
  FIELDS(UserId, UserAppearance)
};

// An item of the account has expired. Contains the look without it.
struct ItemExpireBroadcast : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  std::string ItemType;
  Shared<UserAppearance> Appearance;
  FIELDS(UID, ItemType, Appearance)
};

struct SellItemRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  // Spelled differently from its type, so the type can be named without net:: here.
  InventoryType InvetoryType = {};
  int32_t Amount = 0;
  FIELDS(UID, AS(Wire::Name, InvetoryType), Amount)
};

struct SellItemResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> CurrencyList;
  // UserItem is declared after this list and is not named in it, so it is not one of the fields
  // described for the message.
  FIELDS(BASE(EmptyResponse), UserInventory, CurrencyList)
  Shared<net::UserItem> UserItem;
};

// Turns a rented item into an owned one.
struct UserConvertRentalItemRequest : ZarnIUdpRakNetMessage {
  int32_t ItemUId = 0;
  net::InventoryType InventoryType = {};
  FIELDS(ItemUId, AS(Wire::Name, InventoryType))
};

struct UserConvertRentalItemResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  FIELDS(BASE(EmptyResponse), Inventory)
};

}  // namespace net
