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

// The parts of the match that spawning and looting use.
class SpawnHost : public engine::Tracked {
 public:
  // Seconds since play began.
  virtual float MatchTime() const = 0;
  // Puts the item into the player's inventory and informs the player. What does not fit falls to
  // the ground. Income is money that was earned, and is multiplied by the player's bonus.
  virtual void GiveItem(int32_t userId, const engine::Shared<net::SlotData>& slot,
                        bool isIncome) = 0;
  // Starts an interaction that is cancelled when the player moves or is hurt, or as soon as it is
  // in vain. False if it already is, or while the player is busy with another one.
  virtual bool StartInteract(int32_t userId, float seconds, std::function<void()> whenDone,
                             std::function<bool()> isInVain) = 0;
  // Counts the opened box for the player's result.
  virtual void PlayerOpenChest(int32_t userId, int32_t rewardId) = 0;
  virtual void PlayerApplyEXP(int32_t userId, int32_t experience) = 0;
  // Fills a shop that has appeared with products.
  virtual void AddShopProducts(int32_t uid, int32_t shopId, const net::Position& place) = 0;
};

}  // namespace battle::server
