/*
 * Files the spawners under rising ids, and can end the projectiles of a spawner when it is
 * removed.
 */
#include "battle/skills/projectiles/ProjectileRegistry.h"

#include "battle/skills/projectiles/ProjectileSpawner.h"

namespace battle {

int32_t ProjectileRegistry::AddProjectileSpawner(ProjectileSpawner& spawner) {
  m_ProjectileSpawnerDict.Add(++m_ProjectileUID, &spawner);
  return m_ProjectileUID;
}

void ProjectileRegistry::RemoveProjectileSpawner(int32_t id, bool isReturnProjectile) {
  const auto* known = m_ProjectileSpawnerDict.Find(id);
  if (known == nullptr) return;
  // The reference is copied and the entry removed first, because ReturnAllProjectiles calls this
  // method again with the same id and must then find nothing.
  const engine::Ref<ProjectileSpawner> spawner = *known;
  m_ProjectileSpawnerDict.Remove(id);
  if (isReturnProjectile && spawner) spawner->ReturnAllProjectiles();
}

void ProjectileRegistry::RemoveAllProjectileSpawner() {
  while (Count() > 0) RemoveProjectileSpawner((m_ProjectileSpawnerDict.end() - 1)->first, true);
}

}  // namespace battle
