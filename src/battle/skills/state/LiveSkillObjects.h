#pragma once

#include <cstdint>
#include <vector>

#include "battle/skills/casting/SkillVisuals.h"
#include "battle/skills/data/SkillRows.h"

namespace battle {

enum class ProjectileType : int32_t;
enum class SkillObjectType : int32_t;

// The objects of one cast in the scene.
struct SkillObjectData {
  int32_t SkillId = 0;
  engine::Shared<data::Skill> SkillData;
  engine::Shared<VornSkillObject> SkillObj;
  int32_t SpawnerId = 0;  // spawner of its projectiles; 0: none
  std::vector<ShownEffect> Particles;
  float Timer = -1;  // seconds left; -1: no limit
};

// The projectiles and lasting particles of an actor's casts, until they expire.
class LiveSkillObjects {
 public:
  void AddSkillObjectData(SkillObjectData record);
  bool HasSkillObjectData(int32_t skillId) const;
  // These end the objects.
  void RemoveSkillObjectData(int32_t skillId);
  void RemoveSkillObjectData(data::SkillType type, SkillObjectType objectType,
                             ProjectileType projectileType = {});
  void RemoveAllSkillObjectData();
  // Call it when a spawner has ended by itself.
  void ForgetSpawner(int32_t spawnerId);

 protected:
  void TickSkillObjects(float elapsed);

 private:
  template <class Test>
  void EndWhere(Test matches);

  std::vector<SkillObjectData> m_SkillObjects;
};

}  // namespace battle
