#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <unordered_map>

#include "battle/world/spawns/VornSpawnerSystem.h"

namespace net {
struct MonsterDetail;
struct SpawnResponse;
}  // namespace net
namespace battle {
class VornMapSystem;
}

namespace battle::server {

// The spawn points and everything that has appeared at them, which is copied to the interest grid
// and the user cache. Each point is checked once a second: it spawns when a player first comes
// near, and its monsters rest while nobody is.
class SpawnRegistry : public engine::Tracked {
 public:
  using Point = VornSpawnerSystem::Point;
  using Instance = engine::Shared<InstanceData>;

  SpawnRegistry(VornMapSystem& map, VornSpawnerSystem& spawner)
      : m_MapSystem(map), m_SpawnSystem(spawner) {}

  void AddSpawnPoint(const Point& point);
  // The instance must have a position and must be new.
  void Add(const Instance& instance, bool alwaysActive);
  // With the flag, the point is removed together with its last instance, unless it waits for a
  // respawn.
  void RemoveInstance(Instance instance, bool isRemoveData);
  void RemoveAllObjectsInSpawnPoint(int32_t uid, bool isRemoveSpawnPoint);
  void Update();

  Instance Find(framework::ObjectType objectType, int32_t uid) const;
  // Everything in these cells that lies within the circle, and everything that is visible from
  // anywhere.
  engine::Shared<net::SpawnResponse> FindObjects(std::span<const int32_t> cellIds, float x, float z,
                                                 float squaredRadius) const;
  // The monsters whose spawn points are in these cells, even if they have walked away.
  std::vector<engine::Shared<net::MonsterDetail>> FindMonstersInArea(
      std::span<const int32_t> cellIds) const;

 private:
  struct Check {
    double Time = 0;
    int32_t PointUid = 0;
  };

  void SpawnSpawnPointCallback(VornSpawnObjectPoint& point);
  bool IsAnybodyNear(const VornSpawnObjectPoint& point) const;
  void Spawn(VornSpawnObjectPoint& point);
  void ReportPosition(const InstanceData& instance);
  void RemoveSpawnPoint(int32_t uid);

  VornMapSystem& m_MapSystem;
  VornSpawnerSystem& m_SpawnSystem;
  std::unordered_map<int32_t, Instance> m_Instances;  // uids are unique among all kinds
  std::unordered_map<int32_t, Point> m_SpawnPointDict;
  std::vector<int32_t> m_SpawnPointAlwaysActiveList;
  std::deque<Check> m_Checks;  // the earliest first
};

}  // namespace battle::server
