/*
 * Registers the records of the shops on the map: the product entry and the request and response
 * pairs for opening, buying, selling and settling a purchase that had no room.
 */
#include "net/protocol/shop/MatchShopRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ShopDetail);
REGISTER_RECORD(ShopOpenRequest);
REGISTER_RECORD(ShopOpenResponse);
REGISTER_RECORD(PlayerPurchaseItemRequest);
REGISTER_RECORD(PlayerPurchaseItemResponse);
REGISTER_RECORD(PlayerSellItemRequest);
REGISTER_RECORD(PlayerSellItemResponse);
REGISTER_RECORD(PlayerPurchaseCompletedWithConditionRequest);
REGISTER_RECORD(PlayerPurchaseCompletedWithConditionResponse);

}  // namespace net
