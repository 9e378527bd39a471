#pragma once

#include <map>
#include <vector>

#include "engine/reflect/Shared.h"
#include "net/protocol/inventory/BridgeItem.h"

namespace economy {

// What a capsule machine shows under one rarity.
struct PrizeGroup {
  float Percent = 0;                                    // of all capsules
  std::vector<engine::Shared<net::BridgeItem>> Prizes;  // each once
};

// The prizes of a machine, as the tables have them. The first prize of a pool tells where the whole
// pool is shown; pools that are shown together add up.
std::map<net::ItemRarity, PrizeGroup> PrizesOf(int32_t machineId);

}  // namespace economy
