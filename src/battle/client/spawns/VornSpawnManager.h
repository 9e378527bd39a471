#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "battle/client/spawns/SpawnEvents.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/map/ViewRecords.h"

namespace battle {
class VornMapSystem;
}

namespace battle::client {

class LootReplay;
class MonsterQueue;
class NearObjects;
class SpawnedObjects;

// The boxes, shops, items and monsters that the server has reported to this client. It tracks which
// of them are within reach, and sends the requests to open, search and loot. The first call of I()
// starts it.
class VornSpawnManager : public framework::ZarnSingleton<VornSpawnManager>, public SpawnEvents {
 public:
  using MonsterCallback = std::function<void(VornActorMonster&)>;

  VornSpawnManager();
  ~VornSpawnManager() override;
  void Init() override;
  void OnUpdate() override;
  // Removes all objects and handlers at the end of a match.
  void Clear();
  // Removes objects and monsters, also those that are still being created, before the server's
  // present list replaces them. Things that are visible from anywhere stay, unless the flag is set.
  void ForgetSurroundings(bool includesAlwaysActive);

  // Objects that already exist are not changed.
  void OnBroadCastSpawnResponse(const net::SpawnResponse& response);
  void DoSpawnObject(const engine::List<engine::Shared<net::SpawnData>>& list);
  void DoSpawnMonster(const engine::List<engine::Shared<net::MonsterDetail>>& list);
  // Monsters are created one at a time. Without an owner, pass the id -1 and the type 0.
  void SpawnMonster(int32_t monsterId, int32_t monsterUid, MonsterCallback callback,
                    int32_t ownerId, int32_t ownerType, bool isAlwaysActive);
  bool IsSpawning(int32_t uid) const;
  void CancelSpawnMonster(int32_t uid);
  // The second function searches by the id of the table row. Both return none if there is no such
  // object.
  engine::Ref<VornSpawnObject> FindSpawnObject(int32_t uid) const;
  engine::Ref<VornSpawnObject> FindSpawnObjectById(int32_t id) const;
  void Dispose(VornSpawnObject& object);

  void PlayerOpenBoxRequest(VornSpawnObject& box);
  void PlayerSearchItemRequest(VornSpawnObject& item);
  void LootItemRequest(const net::SlotData& slot);
  // For offline games: acts as if the server had accepted a request to loot.
  void DoLootItem(int32_t uid, int32_t itemId, framework::ObjectType objectType, int32_t parentUid);
  void OnNotificationAirdropBroadcast(
      const engine::Shared<net::NotificationAirdropBroadcast>& notice);

  // While stopped, the local character counts as in the air and is offered nothing.
  void StopWork(bool isStopped);
  // Forgets what is near, so that it is offered again.
  void Disable();
  void CancelInteract();
  void OnUserOpenBox(int32_t itemUID);

 private:
  void OnSpawnObjectBroadCast(const engine::Shared<net::SpawnObjectBroadcast>& broadcast);
  void OnSpawnMonsterBroadCast(const engine::Shared<net::SpawnMonsterBroadcast>& broadcast);
  void OnDespawnBroadCast(const engine::Shared<net::DespawnBroadcast>& broadcast);
  void OnNotificationMonsterBroadcast(
      const engine::Shared<net::NotificationMonsterBroadcast>& notice);
  void SetUp(VornSpawnObject& object);
  void SendToOwner(VornSpawnObject& object);
  void MoveToBoxCallback(VornSpawnObject& box);
  void RemoveNearBoxByUID(int32_t uid, net::ZarnDropItemType type);

  std::unique_ptr<SpawnedObjects> m_Objects;
  std::unique_ptr<NearObjects> m_Near;
  std::unique_ptr<LootReplay> m_Loot;
  engine::Ref<MonsterQueue> m_Monsters;
  engine::Ref<VornMapSystem> m_MapSystem;
};

}  // namespace battle::client
