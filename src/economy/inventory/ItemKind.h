#pragma once

#include <optional>

#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/item/UserInventory.h"

namespace economy {

// The group for an item's ObjectType. Money has two types, which both give Currency.
net::ItemGroupType GroupOf(const net::UserItem& item);
// Name, picture and rarity of goods of any kind, as the lobby sends them. None without a row.
engine::Shared<net::BridgeItem> FactsOf(const net::UserItem& item);

// How the inventory handles an item, according to its table row.
struct ItemKind {
  enum class Sort { LootBox, VipBox, Fashion, Card, Material, Ticket, Booster, OtherItem };

  Sort What = Sort::OtherItem;
  net::ItemGroupType Backpack = net::ItemGroupType::Empty;  // group whose backpack holds the item
  net::ItemGroupType Group = net::ItemGroupType::Empty;     // group that its slots get
  int32_t MaxStack = 0;
  bool IsGift = false;
  bool HasCurrency = false;  // whether sending it costs money

  // None for items that belong in no backpack, and for items without a row.
  static std::optional<ItemKind> Of(const net::UserItem& item);
};

}  // namespace economy
