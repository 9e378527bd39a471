#pragma once

#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/SlotData.h"

namespace net {

ENUM(InventoryResponseCode, int32_t, Failed, Success, Update, InventoryFull, SuccessWithForceEquip);

// Uses the item in a slot on an actor, or on nobody (-1).
struct UseItemRequest : ZarnIUdpRakNetMessage {
  InventorySource Source = {};
  int32_t SlotId = 0;
  int32_t TargetUid = -1;
  FIELDS(Source, SlotId, TargetUid)
};

// A player has started to use an item, which takes some time.
struct StartUseItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t TargetUid = -1;
  float DelayTime = 0;
  FIELDS(UserId, TargetUid, DelayTime)
};

// Contains the slot after the use.
struct FinishUseItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  Shared<SlotData> Item;
  FIELDS(UserId, Item)
};

// Moves a slot to the list given by the source.
struct MoveItemRequest : ZarnIUdpRakNetMessage {
  InventorySource Source = {};
  Shared<SlotData> Item;
  FIELDS(Source, Item)
};

// The slot that was filled and the one that was emptied. None if the move has failed.
struct MoveItemResponse : ZarnIUdpRakNetMessage {
  InventoryResponseCode Code = {};
  Shared<SlotData> Item;
  Shared<SlotData> OldItem;
  FIELDS(Code, Item, OldItem)
};

// Drops items from a slot. A quantity of 0, or more than the stack has, drops the whole stack.
// Equipment slots are identified by their sub type.
struct DropItemRequest : ZarnIUdpRakNetMessage {
  net::InventorySource InventorySource = {};
  net::EquipmentSubType EquipmentSubType = {};
  net::ItemGroupType ItemGroupType = {};
  uint16_t ItemId = 0;
  uint8_t SlotId = 0;
  uint8_t Quantity = 0;
  bool IsSpawn = true;
  FIELDS(InventorySource, EquipmentSubType, ItemGroupType, ItemId, SlotId, Quantity, IsSpawn)
};

// The dropped items, and their position in the list.
struct DropItemResponse : ZarnIUdpRakNetMessage {
  net::InventorySource InventorySource = {};
  net::ItemGroupType ItemGroupType = {};
  uint16_t ItemId = 0;
  uint8_t SlotId = 0;
  uint8_t Quantity = 0;
  FIELDS(InventorySource, ItemGroupType, ItemId, SlotId, Quantity)
};

// Puts on the item in a slot. -1 is the item that is being picked up.
struct EquipItemRequest : ZarnIUdpRakNetMessage {
  InventorySource Source = {};
  int32_t SlotId = 0;
  FIELDS(Source, SlotId)
};

struct EquipItemResponse : ZarnIUdpRakNetMessage {
  Shared<SlotData> Item;
  FIELDS(Item)
};

// A player put an item on, or took it off.
struct EquipItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t ItemId = 0;
  bool IsEquip = false;
  FIELDS(UserId, ItemId, IsEquip)
};

// Takes off the item in an equipment slot, and drops it if asked.
struct UnequipItemRequest : ZarnIUdpRakNetMessage {
  EquipmentSubType SubType = {};
  bool DropOnly = false;
  FIELDS(SubType, DropOnly)
  bool IsReplace = false;  // to make room for another item
};

struct UnequipItemResponse : ZarnIUdpRakNetMessage {
  InventoryResponseCode Code = {};
  EquipmentSubType SubType = {};
  Shared<SlotData> Item;
  bool DropOnly = false;
  FIELDS(Code, SubType, Item, DropOnly)
};

// Asks the battle server to add an item to the inventory.
struct PickupItemRequest : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  ItemGroupType ItemType = ItemGroupType::Currency;
  int32_t Quantity = 0;
  bool IsForceEquip = false;
  bool IsForceDrop = false;
  bool EnableIncomeCalculate = false;
  FIELDS(ItemId, ItemType, Quantity, IsForceEquip, IsForceDrop, EnableIncomeCalculate)
};

struct PickupItemResponse : ZarnIUdpRakNetMessage {
  InventoryResponseCode Code = {};
  Shared<SlotData> Item;
  FIELDS(Code, Item)
};

// The player's money in the match, and the amount received.
struct PickupCurrencyResponse : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t TotalMoney = 0;
  int32_t Income = 0;
  FIELDS(UserId, TotalMoney, Income)
};

// Swaps two places of the backpack.
struct SortItemRequest : ZarnIUdpRakNetMessage {
  int32_t SlotID1 = 0;
  int32_t SlotID2 = 0;
  FIELDS(SlotID1, SlotID2)
};

struct SortItemResponse : ZarnIUdpRakNetMessage {
  bool Success = false;
  FIELDS(Success)
};

// Never sent.
struct SwitchItemBackpackRequest : ZarnIUdpRakNetMessage {
  int32_t SlotId = 0;
  bool IsBackpackItem = false;
  FIELDS(SlotId, IsBackpackItem)
};

// An item found by a search.
struct ItemSearchResponse : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  int32_t Id = 0;
  net::ItemGroupType ItemGroupType = {};
  int32_t Quantity = 0;
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUID = -1;
  FIELDS(UID, Id, ItemGroupType, Quantity, SpecialDropType, ParentUID)
};

}  // namespace net
