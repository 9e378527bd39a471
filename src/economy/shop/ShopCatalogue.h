#pragma once

#include <map>
#include <vector>

#include "data/config/GameConfigModel.h"
#include "economy/shop/BaseShopItem.h"
#include "net/protocol/player/Currency.h"

namespace economy {

using ShopEntries = engine::List<engine::Shared<net::DovelShopData>>;
using Products = std::vector<ProductRef>;

// The products on each tab of the shop: the lobby's products, once for each of their prices,
// fashion that can only be crafted, and the packs from the tables. Entries may be none.
std::map<data::ZarnTabShop, Products> ListProducts(const ShopEntries& entries);

// The pieces of fashion that the buyer gets.
engine::List<int32_t> FashionIn(const BaseShopItem& product);
// Whether the player has this piece of fashion, or everything in this package of clothes, for good,
// be it in the mailbox. Another one is then only of use as a gift.
bool IsOwned(const BaseShopItem& product);
// The packages on sale that contain this currency.
Products ListPackagesWith(net::ZarnCurrency currency, const ShopEntries& entries);
// The first currency in a package; Empty if it has none.
net::ZarnCurrency CurrencyIn(int32_t packageId);

}  // namespace economy
