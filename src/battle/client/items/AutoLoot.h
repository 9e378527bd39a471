#pragma once

#include "framework/cache/VornSettingLocalCache.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace net {
struct SlotData;
}  // namespace net

namespace battle::client {

using PickUpSettings = framework::VornSettingLocalCache::SerializableData;

// Whether the player's settings allow picking up this loot without a tap.
bool IsWantedForAutoLoot(const net::SlotData& loot, const OwnInventory& inventory,
                         const PickUpSettings& settings);

}  // namespace battle::client
