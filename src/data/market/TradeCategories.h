#pragma once

#include "data/tables/ItemTables.h"
#include "net/protocol/gacha/TradeCategory.h"

namespace data {

// The market category of an item, for the filter of the screen and for the search. None for items
// that cannot be traded.

inline net::TradeCategory CategoryOf(const Item& row) {
  switch (row.Type) {
    case net::ItemType::Material:
      return net::TradeCategory::Material;
    case net::ItemType::Booster:
      return net::TradeCategory::Booster;
    case net::ItemType::GachaTicket:
    case net::ItemType::Usable:
      return net::TradeCategory::Container;
    default:
      return net::TradeCategory::None;
  }
}

inline net::TradeCategory CategoryOf(const Equipment& row) {
  if (row.Type == net::EquipmentType::Fashion) return net::TradeCategory::Fashion;
  return row.Type == net::EquipmentType::Card ? net::TradeCategory::Card : net::TradeCategory::None;
}

inline net::TradeCategory CategoryOf(const Reward&) {
  return net::TradeCategory::Container;
}

}  // namespace data
