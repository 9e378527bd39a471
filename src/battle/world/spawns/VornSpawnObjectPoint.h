#pragma once

#include <cstdint>

#include "battle/world/spawns/InstanceData.h"
#include "data/tables/MapTables.h"
#include "engine/core/Tracked.h"

namespace battle {

// A place on the server's map, with the instances that appear there. They are created when a player
// first comes near, and rest while nobody is near.
class VornSpawnObjectPoint : public engine::Tracked {
 public:
  bool IsSpawn = false;  // all its instances were told to appear

  VornSpawnObjectPoint(int32_t uid, engine::Shared<data::SpawnPoint> row,
                       const Instances& instances);

  int32_t UID() const { return m_Uid; }
  data::SpawnPoint& SpawnPoint() const { return *m_SpawnPoint; }
  net::Position Position() const;
  const Instances& InstanceSpawnList() const { return m_InstanceList; }

  // The instances appear at the next check that finds a player near.
  void AddInstances(const Instances& instances);
  // Returns the number of remaining instances.
  int32_t RemoveInstance(const InstanceData& instance);

  bool IsHideInstance() const { return m_IsHideInstance; }
  void SetHideInstance(bool isHidden);

 private:
  int32_t m_Uid;
  engine::Shared<data::SpawnPoint> m_SpawnPoint;
  Instances m_InstanceList;
  bool m_IsHideInstance = false;
};

}  // namespace battle
