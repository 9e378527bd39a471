/*
 * Joins two tables: the pools of the machine, and the prizes in each pool. PrizesIn collects the
 * usable prizes of one pool, and PrizesOf adds them to a rarity group together with the pool's
 * share.
 */
#include "economy/gacha/MachinePrizes.h"

#include <set>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ShopTables.h"

namespace economy {
namespace {

constexpr int32_t Slot = 1;  // a capsule contains one item

using Prize = engine::Shared<net::BridgeItem>;

std::vector<Prize> PrizesIn(const data::GachaponContainerPool& pool) {
  std::vector<Prize> prizes;
  data::Tables().ForEachRow<data::GachaponPoolData>([&](const auto& row) {
    if (row->PoolId != pool.PoolId) return;
    const Prize prize = battle::InventoryHelper::GetData(row->ObjectId, row->ObjectType);
    if (prize && prize->Rarity != net::ItemRarity::NotSpecify) prizes.push_back(prize);
  });
  return prizes;
}

}  // namespace

std::map<net::ItemRarity, PrizeGroup> PrizesOf(int32_t machineId) {
  std::map<net::ItemRarity, PrizeGroup> groups;
  std::set<std::pair<net::ItemGroupType, int32_t>> known;
  data::Tables().ForEachRow<data::GachaponContainerPool>([&](const auto& pool) {
    if (pool->ContainerId != machineId || pool->SlotNumber != Slot) return;
    const std::vector<Prize> prizes = PrizesIn(*pool);
    // An empty pool has no first prize to take a rarity from, so its share is left out too.
    if (prizes.empty()) return;
    PrizeGroup& group = groups[prizes.front()->Rarity];
    group.Percent += pool->PoolPercent;
    for (const Prize& prize : prizes) {
      // The set covers the whole machine: a prize that is in pools of two rarities is shown only
      // under the one read first.
      if (known.emplace(prize->SlotType, prize->Id).second) group.Prizes.push_back(prize);
    }
  });
  return groups;
}

}  // namespace economy
