#pragma once

#include <cstdint>
#include <functional>

#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace net {
struct Position;
struct SlotData;
}  // namespace net

namespace battle::server {

// What spawning and looting need of the match.
class SpawnHost : public engine::Tracked {
 public:
  // Seconds since play began.
  virtual float MatchTime() const = 0;
  // Into the player's inventory, telling the player; what does not fit falls to the ground. Income
  // is money that was earned, which the player's multiplier applies to.
  virtual void GiveItem(int32_t userId, const engine::Shared<net::SlotData>& slot,
                        bool isIncome) = 0;
  // An interaction that moving or being hurt cancels; false while the player is busy with another.
  virtual bool StartInteract(int32_t userId, float seconds, std::function<void()> whenDone) = 0;
  // Counts the box for the player's result.
  virtual void PlayerOpenChest(int32_t userId, int32_t rewardId) = 0;
  virtual void PlayerApplyEXP(int32_t userId, int32_t experience) = 0;
  // Stocks a shop that has appeared.
  virtual void AddShopProducts(int32_t uid, int32_t shopId, const net::Position& place) = 0;
};

}  // namespace battle::server
