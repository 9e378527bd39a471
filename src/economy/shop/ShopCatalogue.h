#pragma once

#include <map>
#include <vector>

#include "data/config/GameConfigModel.h"
#include "economy/shop/BaseShopItem.h"
#include "net/protocol/player/Currency.h"

namespace economy {

using ShopEntries = engine::List<engine::Shared<net::DovelShopData>>;
using Products = std::vector<ProductRef>;

// What each tab of the shop lists: the lobby's products, one for each of their prices, fashion that
// can only be crafted, and the packs of the tables. The entries may be none.
std::map<data::ZarnTabShop, Products> ListProducts(const ShopEntries& entries);

// The packages on sale that hold some of the currency.
Products ListPackagesWith(net::ZarnCurrency currency, const ShopEntries& entries);
// The currency that a package holds first; Empty where it holds none.
net::ZarnCurrency CurrencyIn(int32_t packageId);

}  // namespace economy
