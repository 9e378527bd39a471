#pragma once

#include <optional>
#include <vector>

#include "Profile.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/shop/PremiumShopRecords.h"

namespace peer {

// What an account has bought of the packages that it can have only so many times.
struct Purchases {
  static constexpr const char* KeptAs = "Purchases";

  engine::OrderedMap<int32_t, int32_t> Packages;  // how many, by id
  FIELDS(Packages)
};

using Offers = net::List<net::Shared<net::DovelShopData>>;

// What the premium shop sells this week, and lets: fashion by the prices of its table, a part of it
// at a discount, and the packages that the account may still buy.
Offers ListOffers(const Purchases& purchases);
// When the discounts change, in Unix seconds.
int32_t RestockTime();
// None for what is not on offer at this price, or no longer.
net::Shared<net::ItemPrice> FindPrice(const Offers& offers, net::MetadataType type, int32_t itemId,
                                      int32_t priceId);
// What a piece of fashion costs for good. None for what is not sold.
net::Shared<net::ItemPrice> FindLastingPrice(int32_t equipmentId);
int32_t PriceToPay(const net::ItemPrice& price);

// What a pack of this container holds this time: for each slot, one thing out of one of its pools.
std::vector<Profile::Item> RollPack(int32_t containerId);

}  // namespace peer
