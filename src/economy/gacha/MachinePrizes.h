#pragma once

#include <map>
#include <vector>

#include "engine/reflect/Shared.h"
#include "net/protocol/inventory/BridgeItem.h"

namespace economy {

// The prizes of a capsule machine that are shown under one rarity.
struct PrizeGroup {
  float Percent = 0;                                    // share of all capsules
  std::vector<engine::Shared<net::BridgeItem>> Prizes;  // each once
};

// The prizes of a machine according to the tables. The rarity of a pool is that of its first prize.
// Pools of the same rarity are combined.
std::map<net::ItemRarity, PrizeGroup> PrizesOf(int32_t machineId);

}  // namespace economy
