/*
 * Each method here hands its call to one other part of the match, and the class keeps no state of
 * its own. Spawning and looting code thus works through the SpawnHost interface alone, while time,
 * items, interactions, actors and shops stay with their owners.
 */
#include "battle/server/match/LootHost.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/match/MatchData.h"
#include "battle/server/players/Interactions.h"
#include "battle/server/requests/PlayerItems.h"
#include "battle/server/shop/VornShopManager.h"

namespace battle::server {

float LootHost::MatchTime() const {
  return m_Match.MatchTime;
}

void LootHost::GiveItem(int32_t userId, const Shared<net::SlotData>& slot, bool isIncome) {
  // The slot is dereferenced before the call, so it must not be none.
  m_Items.GeneratePickupItemRequest(*slot, userId, isIncome);
}

bool LootHost::StartInteract(int32_t userId, float seconds, std::function<void()> whenDone,
                             std::function<bool()> isInVain) {
  return m_Interactions.StartInteract(userId, seconds, std::move(whenDone), std::move(isInVain),
                                      -1);
}

void LootHost::PlayerOpenChest(int32_t userId, int32_t rewardId) {
  // Counts opened chests per reward id on the user's actor. The user must therefore have an actor
  // when this is called.
  ++m_Roster.GetUserActor(userId)->Dynamic().ChestAmount[rewardId];
}

void LootHost::PlayerApplyEXP(int32_t userId, int32_t experience) {
  CombatSystem::I().DistributeExperience(m_Roster.GetUserActor(userId), experience);
}

void LootHost::AddShopProducts(int32_t uid, int32_t shopId, const net::Position& place) {
  m_Shops.AddShopProducts(uid, shopId, place);
}

}  // namespace battle::server
