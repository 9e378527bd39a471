#pragma once

#include <vector>

#include "Profile.h"

namespace data {
struct GachaponContainerPool;
struct GachaponPoolData;
}  // namespace data

namespace peer {

// Draws the contents of packs and capsules.
using PoolRef = net::Shared<data::GachaponContainerPool>;

std::vector<net::Shared<data::GachaponPoolData>> ThingsIn(const PoolRef& pool);
// Draws one of the pools by its percentage.
const PoolRef& DrawPool(const std::vector<PoolRef>& pools);
// Draws one of the pool's items. All have the same probability.
Profile::Item DrawThing(const PoolRef& pool);

}  // namespace peer
