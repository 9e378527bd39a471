#pragma once

#include "net/transport/Message.h"

namespace net {

ENUM(InventorySource, int32_t, Backpack, Cart, Equipment, Count, Shop, Material);
ENUM(ItemGroupType, int32_t, Currency, Weapon, Equipment, Fashion, Material, Empty, Card, Item,
     LootBox, Reward, Package, Rental, Utility, VirtualCurrency, GachaponTicket);
ENUM(ZarnSpecialDropType, int32_t, DropOnGround, GenerateToDropList);

// A slot of an inventory. It is empty if its id is -1.
struct SlotData : ZarnIUdpRakNetMessage {
  InventorySource Source = InventorySource::Backpack;
  int32_t SlotId = -1;
  int32_t ItemId = 0;
  ItemGroupType ItemType = ItemGroupType::Currency;
  int32_t Quantity = 0;
  ZarnSpecialDropType SpecialDropType = ZarnSpecialDropType::DropOnGround;
  int32_t ParentUID = 0;
  FIELDS(Source, SlotId, ItemId, ItemType, Quantity, SpecialDropType, ParentUID)
  float Cooldown = 0;
  int32_t UID = 0;
  int32_t ExpireDate = 0;
  int32_t PackID = 0;

  SlotData() = default;
  // Copies everything except the uid. Clone copies the uid as well.
  SlotData(const SlotData& other);
  SlotData& operator=(const SlotData&) = default;
  SlotData(InventorySource source, int32_t slotId, int32_t itemId, ItemGroupType itemType,
           int32_t quantity, float cooldown, bool isNew = false);
  Shared<SlotData> Clone() const;
  bool IsNull() const { return SlotId == -1; }
  // Empties the slot. The drop type, the container and the expiry date are kept.
  void Reset();
};

}  // namespace net
