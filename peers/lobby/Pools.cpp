/*
 * Picks random goods in two steps: DrawPool chooses a pool by its weight, and DrawThing takes one
 * row of that pool.
 */
#include "Pools.h"

#include "../GameServer.h"
#include "Belongings.h"
#include "Tables.h"
#include "data/tables/ShopTables.h"
#include "engine/math/Random.h"

namespace peer {

std::vector<net::Shared<data::GachaponPoolData>> ThingsIn(const PoolRef& pool) {
  std::vector<net::Shared<data::GachaponPoolData>> things;
  for (const auto& thing : RowsOf<data::GachaponPoolData>()) {
    if (thing->PoolId == pool->PoolId) things.push_back(thing);
  }
  return things;
}

const PoolRef& DrawPool(const std::vector<PoolRef>& pools) {
  if (pools.empty()) throw Refusal{Refusal::OfferIsOver};
  float sum = 0;
  for (const PoolRef& pool : pools) sum += pool->PoolPercent;
  // The percentages act as weights and need not add up to 100. With pools of 30 and 70, a draw of
  // 45 leaves 15 after the first pool and -55 after the second, which is returned.
  float drawn = engine::Local<engine::Random>().NextFloat(0, sum);
  for (const PoolRef& pool : pools) {
    drawn -= pool->PoolPercent;
    if (drawn < 0) return pool;
  }
  // Float rounding can leave a remainder of 0 or more after the last pool.
  return pools.back();
}

Profile::Item DrawThing(const PoolRef& pool) {
  const auto things = ThingsIn(pool);
  const int drawn = engine::Local<engine::Random>().NextInt(0, int(things.size()));
  const auto& thing = things.at(std::size_t(drawn));
  return Goods(thing->ObjectType, thing->ObjectId);
}

}  // namespace peer
