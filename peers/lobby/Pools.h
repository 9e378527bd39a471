#pragma once

#include <vector>

#include "Profile.h"

namespace data {
struct GachaponContainerPool;
struct GachaponPoolData;
}  // namespace data

namespace peer {

// What packs and capsules are filled with.
using PoolRef = net::Shared<data::GachaponContainerPool>;

std::vector<net::Shared<data::GachaponPoolData>> ThingsIn(const PoolRef& pool);
// One of the pools by its percentage.
const PoolRef& DrawPool(const std::vector<PoolRef>& pools);
// Anything in the pool, all alike.
Profile::Item DrawThing(const PoolRef& pool);

}  // namespace peer
