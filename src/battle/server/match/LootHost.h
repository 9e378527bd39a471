/*
 * Implements the SpawnHost interface with references to the match data, the roster, the item
 * requests, the interactions and the shops, so that loot code needs no knowledge of these classes.
 */
#pragma once

#include "battle/server/loot/SpawnHost.h"

namespace battle::server {

// Declarations are enough here, because the class only stores references; the full types are
// included where the calls are made.
class Interactions;
class PlayerItems;
class Roster;
class VornShopManager;
struct MatchData;

// Connects spawning and looting to the parts of the match that they use.
class LootHost : public SpawnHost {
 public:
  LootHost(const MatchData& match, const Roster& roster, PlayerItems& items,
           Interactions& interactions, VornShopManager& shops)
      : m_Match(match),
        m_Roster(roster),
        m_Items(items),
        m_Interactions(interactions),
        m_Shops(shops) {}

  float MatchTime() const override;
  void GiveItem(int32_t userId, const engine::Shared<net::SlotData>& slot, bool isIncome) override;
  bool StartInteract(int32_t userId, float seconds, std::function<void()> whenDone,
                     std::function<bool()> isInVain) override;
  void PlayerOpenChest(int32_t userId, int32_t rewardId) override;
  void PlayerApplyEXP(int32_t userId, int32_t experience) override;
  void AddShopProducts(int32_t uid, int32_t shopId, const net::Position& place) override;

 private:
  // None of these is owned, so all five objects must outlive this one.
  const MatchData& m_Match;
  const Roster& m_Roster;
  PlayerItems& m_Items;
  Interactions& m_Interactions;
  VornShopManager& m_Shops;
};

}  // namespace battle::server
