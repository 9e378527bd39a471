#pragma once

#include "net/protocol/inventory/BridgeItem.h"

namespace net {

// An item as the marketplace shows it.
struct MarketplaceItem : BridgeItem {
  // The highest price that an offer may have.
  int32_t MarketMaxPrice = 0;
  int32_t MarketMinPrice = 0;
  bool IsTrade = false;  // may be traded
  int32_t Quantity = 0;
};

}  // namespace net
