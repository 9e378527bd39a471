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

// Whether this is equipment that is better than what the player's character has in its place.
bool IsUpgrade(const net::SlotData& loot, const OwnInventory& inventory);
// Whether at least a part of it fits. Equipment always does, as it replaces what is worn.
bool HasRoomFor(const net::SlotData& loot, const OwnInventory& inventory);
// Whether the player's settings allow picking up this loot without a tap.
bool IsWantedForAutoLoot(const net::SlotData& loot, const OwnInventory& inventory,
                         const PickUpSettings& settings);

}  // namespace battle::client
