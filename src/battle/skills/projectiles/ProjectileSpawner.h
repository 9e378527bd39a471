#pragma once

#include <vector>

#include "battle/skills/projectiles/Projectile.h"
#include "engine/math/Random.h"

namespace battle {

// Launches the projectiles of one cast, together or one after the other, and returns to its pool
// when the last one has ended. It draws random numbers only from the seed of the cast, so server
// and clients get the same projectiles.
class ProjectileSpawner : public engine::Component {
 public:
  void SetUp(int32_t id, const SkillCast& cast, const Vector3& targetPosition);
  void RemoveProjectile(Projectile& projectile);
  void ReturnAllProjectiles();

  void OnUpdate() override;

 private:
  void SpawnProjectile();
  void Aim(ProjectileLaunch& launch);
  engine::Shared<data::SkillLevel> LevelOfNext() const;

  SkillCast m_Cast;
  engine::Shared<data::SkillLevel> m_SkillLevelDataWithNoEffect;
  engine::Random m_Dice;
  Vector3 m_StartPosition;
  Vector3 m_TargetPosition;
  Vector3 m_Forward;
  std::vector<ProjectileLaunch> m_Launches;  // one for each projectile
  std::vector<engine::Ref<Projectile>> m_ProjectileList;
  int32_t m_UId = 0;  // 0 while in the pool
  std::size_t m_SpawnCount = 0;
  float m_Time = 0;  // seconds since the last one left
};

// Returns the spawner's id in ProjectileRegistry, or 0 if there is none.
int32_t SpawnProjectileSpawner(const SkillCast& cast, const Vector3& targetPosition);

}  // namespace battle
