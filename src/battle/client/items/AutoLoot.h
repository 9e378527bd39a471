#pragma once

#include "framework/cache/VornSettingLocalCache.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace data {
struct Equipment;
}  // namespace data

namespace net {
struct SlotData;
}  // namespace net

namespace battle::client {

using PickUpSettings = framework::VornSettingLocalCache::SerializableData;

// Whether the equipment's place is empty or holds something of a lower rarity. False for equipment
// that has no place.
bool CheckIsMoreBattlePoint(const OwnInventory& inventory, const data::Equipment& candidate);

// Whether the player's settings allow picking up this loot without a tap.
bool IsWantedForAutoLoot(const net::SlotData& loot, const OwnInventory& inventory,
                         const PickUpSettings& settings);

}  // namespace battle::client
