/*
 * Registers the records for crafting, buying materials, salvaging items and using boosters, each a
 * request with its response, and the material entry.
 */
#include "net/protocol/shop/CraftRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(CraftMaterial);
REGISTER_RECORD(CraftItemRequest);
REGISTER_RECORD(CraftItemResponse);
REGISTER_RECORD(BuyMaterialRequest);
REGISTER_RECORD(BuyMaterialResponse);
REGISTER_RECORD(UserSalvageRequest);
REGISTER_RECORD(UserSalvageResponse);
REGISTER_RECORD(UseBoosterRequest);
REGISTER_RECORD(UseBoosterResponse);

}  // namespace net
