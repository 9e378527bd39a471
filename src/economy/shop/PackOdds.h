#pragma once

#include <map>
#include <vector>

#include "economy/shop/BaseShopItem.h"

namespace economy {

// What a pack can hold of one rarity.
class RarityPool {
 public:
  std::vector<int32_t> ObjectIds;  // each once, in the order of the tables

  // Of the pools of one slot, a pack opens only one, so their chances add up.
  void AddContainPool(const data::GachaponContainerPool& pool);
  void AddPoolData(const std::vector<int32_t>& objectIds);
  // The chances in percent that a pack holds exactly 1, 2, 3 ... things of this rarity, for as many
  // slots as can hold one.
  std::vector<double> GetPercent() const;

 private:
  std::map<int32_t, double> m_Slots;  // Each slot's chance, 0 to 1.
};

// The odds of a pack by rarity. The first thing that a pool can give tells the rarity of the pool.
std::map<net::ItemRarity, RarityPool> SplitContainerPoolRarity(const BaseShopItem& pack);

}  // namespace economy
