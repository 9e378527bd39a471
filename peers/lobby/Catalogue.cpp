#include "Catalogue.h"

#include <algorithm>

#include "../Clock.h"
#include "Belongings.h"
#include "Pools.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"

namespace peer {
namespace {

using engine::DateTime;
using net::ItemPrice;
using Prices = net::List<net::Shared<ItemPrice>>;

// One in six items has a discount, and the one after it is marked as popular.
constexpr int32_t SaleEvery = 6;
constexpr int32_t SalePercent = 20;
// Renting for a day costs one twentieth of the price. Longer rentals get a discount.
constexpr int32_t RentsOfAPrice = 20;
constexpr std::pair<int32_t, int32_t> Rents[] = {{1, 0}, {3, 10}, {7, 30}};  // days, discount

int32_t Week() {
  return int32_t(Clock::PeriodOf(Clock::Today(), 7));
}

// The id follows from everything that the buyer agrees to. A purchase at a price that no longer
// holds is therefore refused.
net::Shared<ItemPrice> PriceOf(int32_t itemId, int32_t days, int32_t price, int32_t currency,
                               int32_t discount) {
  const auto record = net::New<ItemPrice>();
  record->Price = price;
  record->Duration = 24 * days;
  record->CurrencyId = net::ZarnCurrency(currency);
  record->DiscountPercent = discount;
  record->DiscountPrice = discount == 0 ? 0 : std::max(1, price * (100 - discount) / 100);
  const std::string terms =
      engine::Format("{0} {1} {2} {3}", itemId, days, currency, PriceToPay(*record));
  record->PriceId = int32_t(engine::Crc32(terms) & 0x7fffffff);
  return record;
}

net::Shared<net::DovelShopData> Offer(int32_t itemId, net::MetadataType type, Prices prices) {
  const auto offer = net::New<net::DovelShopData>();
  offer->ItemId = itemId;
  offer->ItemType = engine::EnumText(type);
  offer->Prices = prices;
  return offer;
}

bool IsSold(const data::Equipment& piece) {
  return piece.Type == net::EquipmentType::Fashion && piece.Price > 0;
}

// The workshop sells missing pieces at their full price, so the shop never asks for less.
bool IsIngredient(int32_t equipmentId) {
  return std::ranges::any_of(RowsOf<data::AlchemyDetail>(), [equipmentId](const auto& part) {
    return part->MaterialType == data::MaterialType::Equipment && part->ItemId == equipmentId;
  });
}

// The first price is for keeping the item, and the others are for renting it.
Prices PricesOf(const data::Equipment& piece) {
  const int32_t turn = (piece.Id + Week()) % SaleEvery;
  const bool isSale = turn == 0 && !IsIngredient(piece.Id);
  const auto price = PriceOf(piece.Id, 0, piece.Price, piece.CurrencyId, isSale ? SalePercent : 0);
  price->IsHot = turn == 1;
  Prices prices{price};
  if (piece.Rarity < net::ItemRarity::Rare) return prices;
  for (const auto& [days, discount] : Rents) {
    prices.Add(
        PriceOf(piece.Id, days, piece.Price * days / RentsOfAPrice, piece.CurrencyId, discount));
  }
  return prices;
}

int32_t CurrencyNamed(const std::string& code) {
  for (const auto& row : RowsOf<data::VirtualCurrency>()) {
    if (row->Code == code) return row->Id;
  }
  throw std::runtime_error("there is no currency " + code);
}

// An offer with an unreadable date is over at once, so that somebody notices the mistake.
bool IsOver(const data::Package& package) {
  return !package.ExpiredDate.empty() &&
         DateTime::TryParse(package.ExpiredDate) <= DateTime::FromUnixSeconds(Clock::Now());
}

bool IsLeft(const data::Package& package, const Purchases& purchases) {
  const int32_t* bought = purchases.Packages.Find(package.Id);
  const int32_t count = bought == nullptr ? 0 : *bought;
  return std::ranges::all_of(package.ShopPackages, [count](const auto& stock) {
    return stock->PerUserAmount == 0 || count < stock->PerUserAmount;
  });
}

}  // namespace

REGISTER_RECORD(Purchases);

Offers ListOffers(const Purchases& purchases) {
  const auto offers = Offers::New();
  for (const auto& piece : RowsOf<data::Equipment>()) {
    if (IsSold(*piece)) {
      offers.Add(Offer(piece->Id, net::MetadataType::Equipment, PricesOf(*piece)));
    }
  }
  for (const auto& package : RowsOf<data::Package>()) {
    const bool isSold = package->IsActive && package->Price > 0;
    if (!isSold || IsOver(*package) || !IsLeft(*package, purchases)) continue;
    offers.Add(
        Offer(package->Id, net::MetadataType::Package,
              {PriceOf(package->Id, 0, package->Price, CurrencyNamed(package->CurrencyCode), 0)}));
  }
  return offers;
}

int32_t RestockTime() {
  return int32_t(Clock::StartOf(Clock::FirstDayOf(Week() + 1, 7)));
}

net::Shared<ItemPrice> FindPrice(const Offers& offers, net::MetadataType type, int32_t itemId,
                                 int32_t priceId) {
  for (const auto& offer : offers) {
    if (offer->ItemId != itemId || offer->ItemType != engine::EnumText(type)) continue;
    for (const auto& price : offer->Prices) {
      if (price->PriceId == priceId) return price;
    }
  }
  return nullptr;
}

net::Shared<ItemPrice> FindLastingPrice(int32_t equipmentId) {
  const auto piece = FindRow<data::Equipment>(equipmentId);
  return piece && IsSold(*piece) ? PricesOf(*piece)[0] : nullptr;
}

int32_t PriceToPay(const ItemPrice& price) {
  return price.DiscountPercent > 0 ? price.DiscountPrice : price.Price;
}

std::vector<Profile::Item> RollPack(int32_t containerId) {
  std::map<int32_t, std::vector<PoolRef>> slots;
  for (const auto& pool : RowsOf<data::GachaponContainerPool>()) {
    if (pool->ContainerId == containerId) slots[pool->SlotNumber].push_back(pool);
  }
  std::vector<Profile::Item> contents;
  for (const auto& [number, pools] : slots) contents.push_back(DrawThing(DrawPool(pools)));
  return contents;
}

}  // namespace peer
