#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "battle/server/loot/SpawnHost.h"
#include "battle/world/spawns/VornSpawnObjectPoint.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct InventoryData;
struct MonsterDetail;
}  // namespace net
namespace battle {
class VornActorBase;
}

namespace battle::server {

class Drops;
class LootRequests;
class Roster;
class SpawnRegistry;
class VornRespawnManager;

// Everything that is spawned on the server's map. Things appear when players come near, and the
// dead drop their belongings. It also answers the requests to loot, and announces airdrops and
// bosses.
class VornSpawnManager : public framework::ZarnSingleton<VornSpawnManager> {
 public:
  VornSpawnManager();
  ~VornSpawnManager() override;

  // Call it once, after the tables are loaded. It then handles the events of the spawner system,
  // the deaths of monsters and the players' requests.
  void Serve(const Roster& roster, SpawnHost& host);
  void SetMatchType(net::ZarnMatchType type);

  // Handler for the death of every character. The killer may be none.
  void OnPlayerDead(engine::Ref<VornActorBase> player, engine::Ref<VornActorBase> killer);
  // Spawns what a player drops or has no room for.
  void SpawnPlayerItem(const net::SlotData& slot, const net::Position& position);
  // Spawns a box with copies of what the inventory holds, for example after a death.
  void SpawnBackpack(const net::InventoryData& inventory, const net::Position& position);
  void CollectedMoney(int32_t amount, int32_t userId);

  // None if there is no such thing on the map.
  engine::Shared<InstanceData> Find(framework::ObjectType objectType, int32_t uid) const;
  engine::Ref<VornSpawnObjectPoint> GetSpawnPointByMonsterUid(int32_t uid) const;
  // The monsters whose spawn points lie in these cells.
  std::vector<engine::Shared<net::MonsterDetail>> FindMonstersInArea(
      std::span<const int32_t> cellIds) const;
  // With the flag, a spawn point is removed together with its last instance.
  void RemoveInstance(const engine::Shared<InstanceData>& instance, bool isRemoveData);
  // Does nothing for an unknown spawn point.
  void RemoveAllObjectsInSpawnPoint(int32_t uid, bool isRemoveSpawnPoint);

  void Init() override;
  void OnUpdate() override;

 private:
  void Add(const engine::Shared<InstanceData>& instance, bool alwaysActive);
  void OnMonsterDead(engine::Ref<VornActorBase> monster, engine::Ref<VornActorBase> killer);
  void SendAirdropNotification(float timeLeft, const data::SpawnPoint& row);
  void SendMonsterNotification(float timeLeft, const data::SpawnPoint& row);

  engine::Ref<SpawnHost> m_Host;
  std::unique_ptr<SpawnRegistry> m_Registry;
  std::unique_ptr<Drops> m_Drops;
  std::unique_ptr<LootRequests> m_Requests;
  engine::Ref<VornRespawnManager> m_RespawnManager;
};

}  // namespace battle::server
