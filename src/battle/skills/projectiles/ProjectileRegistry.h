#pragma once

#include <cstdint>

#include "engine/core/Application.h"
#include "engine/core/Ref.h"
#include "engine/reflect/OrderedMap.h"

namespace battle {

class ProjectileSpawner;

// The active projectile spawners, by id. Ids are never reused, so an old id finds nothing.
class ProjectileRegistry {
 public:
  static ProjectileRegistry& Current() { return engine::Local<ProjectileRegistry>(); }

  // Returns the new id of the spawner; the first is 1.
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
