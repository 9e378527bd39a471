#pragma once

#include <optional>
#include <vector>

#include "Profile.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/shop/PremiumShopRecords.h"

namespace peer {

// What an account has bought of the packages that are limited per player, and which prices it
// knows.
struct Purchases {
  static constexpr const char* KeptAs = "Purchases";

  engine::OrderedMap<int32_t, int32_t> Packages;  // the number bought, by package id
  int32_t PricesUntil = 0;                        // the end of the week that was shown last
  FIELDS(Packages, PricesUntil)
};

using Offers = net::List<net::Shared<net::DovelShopData>>;

// Returns what the premium shop offers this week: fashion to buy or rent, some of it with a
// discount, and the packages that the account may still buy.
Offers ListOffers(const Purchases& purchases);
// Returns when the discounts change, in Unix seconds.
int32_t RestockTime();
// None if there is no such offer, or if its price has changed.
net::Shared<net::ItemPrice> FindPrice(const Offers& offers, net::MetadataType type, int32_t itemId,
                                      int32_t priceId);
// Returns the price for keeping an item. None if it is not sold.
net::Shared<net::ItemPrice> FindLastingPrice(int32_t equipmentId);
int32_t PriceToPay(const net::ItemPrice& price);

// Draws the contents of a pack: one item for each slot, from one of the slot's pools.
std::vector<Profile::Item> RollPack(int32_t containerId);

}  // namespace peer
