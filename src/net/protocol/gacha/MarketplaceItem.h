#pragma once

#include "net/protocol/inventory/BridgeItem.h"

namespace net {

// An item as the marketplace shows it.
struct MarketplaceItem : BridgeItem {
  // What a post may ask for it.
  int32_t MarketMaxPrice = 0;
  int32_t MarketMinPrice = 0;
  bool IsTrade = false;  // may be traded
  int32_t Quantity = 0;
};

}  // namespace net
