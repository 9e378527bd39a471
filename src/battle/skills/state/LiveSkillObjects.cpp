/*
 * Keeps a record for each cast that still has projectiles or particles in the scene, and ends them
 * by skill, by type, by time or all at once. All these ways go through EndWhere, which drops the
 * record and then ends its spawner and particles. ForgetSpawner is the exception and only drops
 * records.
 */
#include "battle/skills/state/LiveSkillObjects.h"

#include <algorithm>

#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"

namespace battle {

// Ending a projectile calls back into this list, so each record is removed from it first.
template <class Test>
void LiveSkillObjects::EndWhere(Test matches) {
  // The search starts anew after each record, because the callbacks may have changed the vector
  // and made every iterator invalid.
  for (;;) {
    const auto found = std::ranges::find_if(m_SkillObjects, matches);
    if (found == m_SkillObjects.end()) return;
    const SkillObjectData record = std::move(*found);
    m_SkillObjects.erase(found);
    ProjectileRegistry::Current().RemoveProjectileSpawner(record.SpawnerId, true);
    for (const ShownEffect& particle : record.Particles) SkillVisuals::Current().End(particle);
  }
}

void LiveSkillObjects::AddSkillObjectData(SkillObjectData record) {
  m_SkillObjects.push_back(std::move(record));
}

bool LiveSkillObjects::HasSkillObjectData(int32_t skillId) const {
  return std::ranges::count(m_SkillObjects, skillId, &SkillObjectData::SkillId) > 0;
}

void LiveSkillObjects::RemoveSkillObjectData(int32_t skillId) {
  EndWhere([=](const SkillObjectData& record) { return record.SkillId == skillId; });
}

// The projectile type is compared only for projectiles and ignored otherwise. Each record must
// have its SkillData and SkillObj set, as both are read without a test.
void LiveSkillObjects::RemoveSkillObjectData(data::SkillType type, SkillObjectType objectType,
                                             ProjectileType projectileType) {
  EndWhere([=](const SkillObjectData& record) {
    return record.SkillData->Type == type && record.SkillObj->Type == objectType &&
           (objectType != SkillObjectType::Projectile ||
            record.SkillObj->Projectile.Type == projectileType);
  });
}

void LiveSkillObjects::RemoveAllSkillObjectData() {
  EndWhere([](const SkillObjectData&) { return true; });
}

// Do not pass 0: it would drop all records that have no spawner.
void LiveSkillObjects::ForgetSpawner(int32_t spawnerId) {
  std::erase_if(m_SkillObjects,
                [=](const SkillObjectData& record) { return record.SpawnerId == spawnerId; });
}

void LiveSkillObjects::TickSkillObjects(float elapsed) {
  if (m_SkillObjects.empty()) return;
  for (SkillObjectData& record : m_SkillObjects) {
    // Stopping at exactly 0 lets the test below find the record. Without the limit, 0.5 seconds
    // left and 1.5 elapsed would give -1, which means no limit.
    if (record.Timer != -1) record.Timer = std::max(record.Timer - elapsed, 0.0f);
  }
  EndWhere([](const SkillObjectData& record) { return record.Timer == 0; });
}

}  // namespace battle
