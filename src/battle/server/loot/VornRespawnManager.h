#pragma once

#include "battle/server/loot/SpawnHost.h"
#include "battle/world/spawns/VornSpawnerSystem.h"

namespace battle::server {

// Brings dead monsters back at spawn points that have a RespawnTime. Later in the match, rows that
// refer to the point put other monsters in their place.
class VornRespawnManager : public engine::Component {
 public:
  void Init(engine::Ref<VornSpawnerSystem> spawner, engine::Ref<SpawnHost> host);
  void CreateRespawn(const InstanceData& dead);

 private:
  void OnRespawn(VornSpawnObjectPoint& point, const engine::Shared<InstanceData>& instance);

  engine::Ref<VornSpawnerSystem> m_SpawnSystem;
  engine::Ref<SpawnHost> m_Host;
};

}  // namespace battle::server
