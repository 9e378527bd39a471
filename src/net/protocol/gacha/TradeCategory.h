#pragma once

#include "engine/reflect/Enum.h"

namespace net {

// The values of the search parameters ItemType and Sort.
ENUM(TradeCategory, int32_t, None, Fashion, Card, Material, Booster, Container);
ENUM(SortType, int32_t, Price = 1, Time);  // lowest price first, or newest first

}  // namespace net
