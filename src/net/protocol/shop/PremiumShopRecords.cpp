/*
 * Registers the shop's records with the reflection layer: prices, the product list, purchases of
 * items and packs, and the cash shop. Their fields are declared in the header.
 */
#include "net/protocol/shop/PremiumShopRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ItemPrice);
REGISTER_RECORD(DovelShopData);
REGISTER_RECORD(DovelShopRequest);
REGISTER_RECORD(DovelShopResponse);
REGISTER_RECORD(PurchaseCashShopItemRequest);
REGISTER_RECORD(PurchaseCashShopItemResponse);
REGISTER_RECORD(PurchasePackRequest);
REGISTER_RECORD(PurchasePackResponse);
REGISTER_RECORD(CashShopDetail);
REGISTER_RECORD(CashShopOpenRequest);
REGISTER_RECORD(CashShopOpenResponse);

}  // namespace net
