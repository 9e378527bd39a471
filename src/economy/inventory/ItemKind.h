#pragma once

#include <optional>

#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/item/UserInventory.h"

namespace economy {

// The group that an item's ObjectType names. Money has two names and always gives Currency.
net::ItemGroupType GroupOf(const net::UserItem& item);

// How the inventory treats an item, as its table row says.
struct ItemKind {
  enum class Sort { LootBox, VipBox, Fashion, Card, Material, Ticket, Booster, OtherItem };

  Sort What = Sort::OtherItem;
  net::ItemGroupType Backpack = net::ItemGroupType::Empty;  // the group that names its list
  net::ItemGroupType Group = net::ItemGroupType::Empty;     // Which slots it goes into.
  int32_t MaxStack = 0;
  bool IsGift = false;
  bool HasCurrency = false;  // in which sending it is paid

  // None for what no backpack holds, and for items without a row.
  static std::optional<ItemKind> Of(const net::UserItem& item);
};

}  // namespace economy
