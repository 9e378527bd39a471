#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/shop/PremiumShopRecords.h"

namespace data {
struct AlchemyMain;
struct GachaponContainerPool;
struct Item;
}  // namespace data

namespace economy {

// A product of the premium shop.
struct BaseShopItem {
  int32_t ItemId = 0;  // of a pack, its container
  net::MetadataType MetadaType = {};
  net::ItemGroupType ItemGroupType = {};
  net::EquipmentSubType SubType = net::EquipmentSubType::None;
  net::ItemRarity RarityItem = {};
  std::string ProductName;
  std::string ProductDescription;
  std::string AssetPath;
  bool IsReccomend = false;

  // None for what can only be crafted. The player chooses that of a rental from its list.
  engine::Shared<net::ItemPrice> ItemPrice;
  std::vector<engine::Shared<net::ItemPrice>> RentalPriceList;
  engine::Shared<data::AlchemyMain> AlchemyMain;  // None for what cannot be crafted.

  // For packs.
  std::vector<engine::Shared<data::GachaponContainerPool>> Pools;
  engine::Shared<data::Item> TicketItem;
  bool IsKeepInInventory = false;  // as a ticket, to be opened later
};

using ProductRef = engine::Shared<BaseShopItem>;

// What the price comes to after its discount.
inline int32_t PriceToPay(const net::ItemPrice& price) {
  return price.DiscountPercent > 0 ? price.DiscountPrice : price.Price;
}

}  // namespace economy
