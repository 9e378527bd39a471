#pragma once

#include <cstdint>

#include "battle/server/loot/SpawnHost.h"
#include "battle/server/players/PlayerChannel.h"
#include "battle/world/spawns/InstanceData.h"
#include "net/protocol/spawn/LootRecords.h"

namespace battle::server {

class Drops;
class SpawnRegistry;

// Answers the requests to take, open or look at things on the map. The player must be standing and
// near the thing. What the thing is comes from the server's own data, never from the request.
class LootRequests : public engine::Tracked {
 public:
  LootRequests(const Roster& roster, SpawnRegistry& registry, Drops& drops, VornMapSystem& map,
               engine::Ref<SpawnHost> host);

 private:
  using Instance = engine::Shared<InstanceData>;

  void OnPlayerLootItemRequest(const net::PlayerLootItemRequest& request, const Player& looter);
  void OnPlayerOpenBoxRequest(const net::ItemSearchRequest& request, const Player& looter);
  void OnPlayerSearchingItemRequest(const net::PlayerSearchItemRequest& request,
                                    const Player& looter);

  // None if it is out of reach, or if the looter is dead or knocked down.
  Instance FindInReach(const Player& looter, framework::ObjectType objectType, int32_t uid) const;
  void LootFromGround(const Player& looter, const Instance& thing);
  void LootFromBackpack(const Player& looter, InstanceData& box, int32_t entryUid);
  // Informs the looter and everybody who sees the place, which is the thing itself or the backpack
  // that held it.
  void AnnounceLoot(const Player& looter, const net::PlayerLootItemBroadcast& notice,
                    const InstanceData& place);
  void DoPlayerOpenBox(const Player& looter, int32_t boxUid);
  void ListBackpack(const Player& looter, const InstanceData& box);
  void Open(const Player& looter, InstanceData& box);
  void StepOnTrap(const Instance& trap);

  SpawnRegistry& m_Registry;
  Drops& m_Drops;
  VornMapSystem& m_MapSystem;
  engine::Ref<SpawnHost> m_Host;
  PlayerChannel m_Spawn;
};

}  // namespace battle::server
