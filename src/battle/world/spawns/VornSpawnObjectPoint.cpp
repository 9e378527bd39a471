/*
 * Holds the instances that belong to one row of spawn data and links each of them back to this
 * point. The position is read from the row.
 */
#include "battle/world/spawns/VornSpawnObjectPoint.h"

namespace battle {

VornSpawnObjectPoint::VornSpawnObjectPoint(int32_t uid, engine::Shared<data::SpawnPoint> row,
                                           const Instances& instances)
    : m_Uid(uid), m_SpawnPoint(std::move(row)) {
  AddInstances(instances);
}

net::Position VornSpawnObjectPoint::Position() const {
  return {m_SpawnPoint->PositionX, m_SpawnPoint->PositionY};
}

void VornSpawnObjectPoint::AddInstances(const Instances& instances) {
  for (const engine::Shared<InstanceData>& instance : instances) {
    instance->SetParent(*this);
    m_InstanceList.push_back(instance);
  }
  // The new instances have yet to appear, so the whole point counts as not spawned, even if older
  // ones are already on the map.
  IsSpawn = false;
}

int32_t VornSpawnObjectPoint::RemoveInstance(const InstanceData& instance) {
  // Compares addresses, so an instance that is not held here leaves the list and the count
  // unchanged.
  std::erase_if(m_InstanceList, [&](const auto& held) { return held.Get() == &instance; });
  return int32_t(m_InstanceList.size());
}

void VornSpawnObjectPoint::SetHideInstance(bool isHidden) {
  m_IsHideInstance = isHidden;
  // A copy, because deactivating a monster can end its summons, which are in this list too.
  for (const auto& instance : Instances(m_InstanceList)) instance->SetActiveObject(!isHidden);
}

}  // namespace battle
