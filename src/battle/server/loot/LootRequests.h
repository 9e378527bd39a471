#pragma once

#include <cstdint>
#include <optional>

#include "battle/actors/BattleTypes.h"
#include "battle/server/loot/SpawnHost.h"
#include "battle/world/spawns/InstanceData.h"
#include "net/protocol/spawn/LootRecords.h"
#include "net/transport/SystemAddress.h"

namespace net {
class ZarnUdpRakNetBaseServer;
}
namespace battle {
class VornMapSystem;
}

namespace battle::server {

class Drops;
class SpawnRegistry;

// Answers the players who take, open or look at what lies on the map. They must be up and near it,
// and what a thing is never depends on what their request says of it.
class LootRequests : public engine::Tracked {
 public:
  LootRequests(SpawnRegistry& registry, Drops& drops, VornMapSystem& map, Ref<SpawnHost> host,
               Ref<net::ZarnUdpRakNetBaseServer> manager);

 private:
  struct Looter {
    CharacterRef Character;
    int32_t UserId = 0;
    net::SystemAddress Address;
  };
  using Instance = Shared<InstanceData>;

  void OnPlayerLootItemRequest(const Shared<net::PlayerLootItemRequest>& request,
                               const net::SystemAddress& address);
  void OnPlayerOpenBoxRequest(const Shared<net::ItemSearchRequest>& request,
                              const net::SystemAddress& address);
  void OnPlayerSearchingItemRequest(const Shared<net::PlayerSearchItemRequest>& request,
                                    const net::SystemAddress& address);

  // None for a stranger, and for who is dead or knocked down.
  static std::optional<Looter> LooterAt(const net::SystemAddress& address);
  static std::optional<Looter> LooterOf(int32_t userId);
  Instance FindInReach(const Looter& looter, framework::ObjectType objectType, int32_t uid) const;

  void LootFromGround(const Looter& looter, const Instance& thing);
  void LootFromBackpack(const Looter& looter, InstanceData& box, int32_t entryUid);
  void DoPlayerOpenBox(int32_t userId, int32_t boxUid);
  void ListBackpack(const Looter& looter, const InstanceData& box);
  void Open(const Looter& looter, InstanceData& box);
  void StepOnTrap(const Instance& trap);

  SpawnRegistry& m_Registry;
  Drops& m_Drops;
  VornMapSystem& m_MapSystem;
  Ref<SpawnHost> m_Host;
  Ref<net::ZarnUdpRakNetBaseServer> m_Manager;
};

}  // namespace battle::server
