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
  int32_t ItemId = 0;  // for a pack, the id of its container
  net::MetadataType MetadaType = {};
  net::ItemGroupType ItemGroupType = {};
  net::EquipmentSubType SubType = net::EquipmentSubType::None;
  net::ItemRarity RarityItem = {};
  std::string ProductName;
  std::string ProductDescription;
  std::string AssetPath;
  bool IsReccomend = false;

  // None for items that can only be crafted. For a rental, the player chooses one from the list
  // below.
  engine::Shared<net::ItemPrice> ItemPrice;
  std::vector<engine::Shared<net::ItemPrice>> RentalPriceList;
  engine::Shared<data::AlchemyMain> AlchemyMain;  // none for items that cannot be crafted

  // Only for packs.
  std::vector<engine::Shared<data::GachaponContainerPool>> Pools;
  engine::Shared<data::Item> TicketItem;
  bool IsKeepInInventory = false;  // as a ticket that can be opened later
};

using ProductRef = engine::Shared<BaseShopItem>;

// The price after the discount.
inline int32_t PriceToPay(const net::ItemPrice& price) {
  return price.DiscountPercent > 0 ? price.DiscountPrice : price.Price;
}

}  // namespace economy
