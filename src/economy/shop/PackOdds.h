#pragma once

#include <map>
#include <vector>

#include "economy/shop/BaseShopItem.h"

namespace economy {

// What a pack can contain of one rarity.
class RarityPool {
 public:
  std::vector<int32_t> ObjectIds;  // without repetition, in the order of the tables

  // Only one pool of each slot is opened, so the chances of a slot's pools are added up.
  void AddContainPool(const data::GachaponContainerPool& pool);
  void AddPoolData(const std::vector<int32_t>& objectIds);
  // The chances, in percent, that a pack contains exactly 1, 2, 3 ... items of this rarity.
  std::vector<double> GetPercent() const;

 private:
  std::map<int32_t, double> m_Slots;  // chance of each slot, 0 to 1
};

// The odds of a pack by rarity. The rarity of a pool is that of its first item.
std::map<net::ItemRarity, RarityPool> SplitContainerPoolRarity(const BaseShopItem& pack);

}  // namespace economy
