#pragma once

#include "battle/server/loot/SpawnHost.h"
#include "battle/world/spawns/VornSpawnerSystem.h"

namespace battle::server {

// Respawns dead monsters at spawn points that have a RespawnTime. Later in the match, other
// monsters may take their place, from the rows that refer to the point.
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
