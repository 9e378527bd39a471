#pragma once

#include <cstdint>

#include "engine/core/Application.h"
#include "engine/core/Ref.h"
#include "engine/reflect/OrderedMap.h"

namespace battle {

class ProjectileSpawner;

// The projectile spawners that are at work, by id. Ids never repeat, so a stale one finds nothing.
class ProjectileRegistry {
 public:
  static ProjectileRegistry& Current() { return engine::Local<ProjectileRegistry>(); }

  // Returns the spawner's new id, from 1.
  int32_t AddProjectileSpawner(ProjectileSpawner& spawner);
  void RemoveProjectileSpawner(int32_t id, bool isReturnProjectile);
  // Ends every projectile of the match.
  void RemoveAllProjectileSpawner();
  int32_t Count() const { return m_ProjectileSpawnerDict.Count(); }

 private:
  engine::OrderedMap<int32_t, engine::Ref<ProjectileSpawner>> m_ProjectileSpawnerDict;
  int32_t m_ProjectileUID = 0;
};

}  // namespace battle
