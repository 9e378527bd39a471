/*
 * Works out which items of each rarity a pack can contain and how likely each number of them is.
 * SplitContainerPoolRarity feeds the pack's pools to one RarityPool per rarity, which adds up a
 * chance for each slot; GetPercent then combines the slots as independent draws.
 */
#include "economy/shop/PackOdds.h"

#include <algorithm>
#include <unordered_map>

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"

namespace economy {
namespace {

net::ItemRarity RarityOf(const BaseShopItem& pack, int32_t objectId) {
  return pack.ItemGroupType == net::ItemGroupType::Card
             ? data::Tables().GetMasterData<data::Equipment>(objectId)->Rarity
             : data::Tables().GetMasterData<data::Item>(objectId)->Rarity;
}

}  // namespace

void RarityPool::AddContainPool(const data::GachaponContainerPool& pool) {
  // Two pools of 20 and 30 percent in one slot give it a chance of 0.5.
  m_Slots[pool.SlotNumber] += double(pool.PoolPercent) / 100;
}

void RarityPool::AddPoolData(const std::vector<int32_t>& objectIds) {
  for (const int32_t id : objectIds) {
    if (std::ranges::count(ObjectIds, id) == 0) ObjectIds.push_back(id);
  }
}

std::vector<double> RarityPool::GetPercent() const {
  // The chances of 0, 1, 2 ... such items in the slots so far.
  std::vector<double> hits{1};
  for (const auto& [slot, chance] : m_Slots) {
    hits.push_back(0);
    // Counts down because hits[count - 1] must still be the value from before this slot. Slots of
    // 0.5 and 0.2 give 0.4, 0.5 and 0.1, so the result is 50 and 10.
    for (std::size_t count = hits.size() - 1; count > 0; --count) {
      hits[count] = hits[count] * (1 - chance) + hits[count - 1] * chance;
    }
    hits[0] *= 1 - chance;
  }
  hits.erase(hits.begin());
  for (double& chance : hits) chance *= 100;
  return hits;
}

std::map<net::ItemRarity, RarityPool> SplitContainerPoolRarity(const BaseShopItem& pack) {
  std::unordered_map<int32_t, std::vector<int32_t>> contents;
  data::Tables().ForEachRow<data::GachaponPoolData>(
      [&](const auto& row) { contents[row->PoolId].push_back(row->ObjectId); });
  std::map<net::ItemRarity, RarityPool> odds;
  for (const auto& pool : pack.Pools) {
    const auto& objectIds = contents[pool->PoolId];
    // Items that cannot be drawn are not listed, and front() below needs at least one id.
    if (pool->PoolPercent == 0 || objectIds.empty()) continue;
    RarityPool& rarity = odds[RarityOf(pack, objectIds.front())];
    rarity.AddContainPool(*pool);
    rarity.AddPoolData(objectIds);
  }
  return odds;
}

}  // namespace economy
