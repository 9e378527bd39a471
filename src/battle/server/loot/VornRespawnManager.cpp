/*
 * Brings a dead monster back in two steps: CreateRespawn prepares a replacement and starts a
 * timer, and OnRespawn chooses its ID by the match time and hands it to the spawn point.
 */
#include "battle/server/loot/VornRespawnManager.h"

namespace battle::server {

void VornRespawnManager::Init(engine::Ref<VornSpawnerSystem> spawner, engine::Ref<SpawnHost> host) {
  m_SpawnSystem = spawner;
  m_Host = host;
}

void VornRespawnManager::CreateRespawn(const InstanceData& dead) {
  const engine::Ref<VornSpawnObjectPoint> point = dead.GetSpawnObjectPoint();
  if (!point || point->SpawnPoint().RespawnTime <= 0) return;
  const auto instance = engine::New<InstanceData>();
  instance->ID = dead.ID;
  instance->UID = m_SpawnSystem->InstanceUniqueID();
  instance->ObjectType = dead.ObjectType;
  instance->DropItemType = dead.DropItemType;
  instance->IsRandom = dead.IsRandom;
  CallAfter(point->SpawnPoint().RespawnTime, [self = engine::Ref(this), point, instance] {
    // The point can disappear while the timer runs, and then nothing respawns.
    if (point) self->OnRespawn(*point, instance);
  });
}

void VornRespawnManager::OnRespawn(VornSpawnObjectPoint& point,
                                   const engine::Shared<InstanceData>& instance) {
  const int32_t rowId = point.SpawnPoint().Id;
  const data::SpawnPoint* latest = nullptr;
  // The greatest ElapseTime that has been reached wins: with rows at 60 and 120, match time 100
  // picks 60. If none fits, the dead monster's ID stays. A point with Id 0 takes no row, or it
  // would match rows whose RefId is 0.
  for (const VornSpawnerSystem::Row& row : m_SpawnSystem->SpawnPoints) {
    if (rowId == 0 || row->RefId != rowId || row->ElapseTime > m_Host->MatchTime()) continue;
    if (latest == nullptr || row->ElapseTime > latest->ElapseTime) latest = row.Get();
  }
  if (latest != nullptr) instance->ID = latest->SpawnKeyValue;
  point.AddInstances({instance});
}

}  // namespace battle::server
