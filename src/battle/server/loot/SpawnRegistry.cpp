/*
 * Keeps the spawn points and the things that have appeared on them, and mirrors both into the map
 * grid. Update checks the points in turn, spawning a point's instances when they are first wanted
 * and hiding or showing them afterwards. Add enters a thing under its UID and reports its
 * position; RemoveInstance undoes that and may take the emptied point with it. FindObjects and
 * FindMonstersInArea describe what belongs to given cells. The dictionaries, the user cache and
 * the map have to change together, since lookups go from one to another.
 */
#include "battle/server/loot/SpawnRegistry.h"

#include <unordered_set>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/server/monsters/VornMonsterManager.h"
#include "battle/world/grid/ViewMessages.h"
#include "battle/world/grid/VornMapSystem.h"
#include "engine/core/Time.h"

namespace battle::server {

using framework::ObjectType;

namespace {

constexpr double CheckInterval = 1;  // seconds

}  // namespace

void SpawnRegistry::AddSpawnPoint(const Point& point) {
  // A point that is already known is ignored, which also keeps it from getting a second entry in
  // m_Checks.
  if (!m_SpawnPointDict.try_emplace(point->UID(), point).second) return;
  if (point->SpawnPoint().AlwaysActive) m_SpawnPointAlwaysActiveList.push_back(point->UID());
  m_MapSystem.RegisterSpawnPoint(point->UID());
  m_MapSystem.UpdateSpawnPointPosition(point->UID(), point->Position());
  // Time 0 makes the point due at the next Update, and in front it keeps the queue ordered by
  // time.
  m_Checks.push_front({0, point->UID()});
}

void SpawnRegistry::Add(const Instance& instance, bool alwaysActive) {
  const std::optional<GridKind> kind = GridKindOf(instance->ObjectType);
  if (!kind) return;
  m_Instances.emplace(instance->UID, instance);
  if (kind != GridKind::Monster)
    InstancesOfKind(*data::UserCache(), *kind).Set(instance->UID, instance);
  m_MapSystem.Register(*kind, instance->UID);
  if (alwaysActive && kind != GridKind::Item && kind != GridKind::VirtualCurrency) {
    m_MapSystem.SetAlwaysActive(*kind, instance->UID, true);
  }
  ReportPosition(*instance);
}

void SpawnRegistry::ReportPosition(const InstanceData& instance) {
  const int32_t uid = instance.UID;
  const net::Position& position = instance.Position();
  switch (*GridKindOf(instance.ObjectType)) {
    case GridKind::Monster:
      return m_MapSystem.UpdateMonsterPosition(uid, position);
    case GridKind::Reward:
      return m_MapSystem.UpdateRewardPosition(uid, position, false, {});
    case GridKind::Shop:
      return m_MapSystem.UpdateShopPosition(uid, instance.ID, position);
    case GridKind::Item:
      return m_MapSystem.UpdateItemPosition(uid, position);
    case GridKind::Equipment:
      return m_MapSystem.UpdateEquipmentPosition(uid, instance.ID, position);
    default:
      return m_MapSystem.UpdateVirtualCurrencyPosition(uid, position);
  }
}

// The instance is taken by value because the caller may pass an element of the point's own list,
// which point->RemoveInstance shortens.
void SpawnRegistry::RemoveInstance(Instance instance, bool isRemoveData) {
  const auto found = m_SpawnPointDict.find(instance->SpawnPointUID);
  if (found == m_SpawnPointDict.end()) return;
  const Point point = found->second;
  point->RemoveInstance(*instance);

  // An instance that has not appeared yet is not in m_Instances, so it only leaves its point.
  if (m_Instances.erase(instance->UID) != 0) {
    const GridKind kind = *GridKindOf(instance->ObjectType);
    m_MapSystem.Remove(kind, instance->UID);
    if (kind == GridKind::Monster) {
      VornMonsterManager::I().MonsterDefeat(instance->UID);
    } else {
      InstancesOfKind(*data::UserCache(), kind).Remove(instance->UID);
    }
    instance->Pool();
  }
  // The point goes with its last instance unless it is to respawn: with a RespawnTime of 0 it is
  // removed, with 30 it stays.
  if (isRemoveData && point->InstanceSpawnList().empty() && point->SpawnPoint().RespawnTime <= 0) {
    RemoveSpawnPoint(point->UID());
  }
}

void SpawnRegistry::RemoveAllObjectsInSpawnPoint(int32_t uid, bool isRemoveSpawnPoint) {
  const auto found = m_SpawnPointDict.find(uid);
  if (found == m_SpawnPointDict.end()) return;
  // Each pass relies on RemoveInstance to shorten the list, and the copied Point stays valid when
  // the last pass removes the point from the dictionary.
  for (const Point point = found->second; !point->InstanceSpawnList().empty();) {
    RemoveInstance(point->InstanceSpawnList().back(), isRemoveSpawnPoint);
  }
}

void SpawnRegistry::RemoveSpawnPoint(int32_t uid) {
  m_SpawnPointDict.erase(uid);
  m_MapSystem.RemoveSpawnPoint(uid);
  std::erase(m_SpawnPointAlwaysActiveList, uid);
}

void SpawnRegistry::Update() {
  const double now = engine::Time::Now();
  // Entries are queued again with the same interval, so the front one is due first. A point
  // checked at 10 is queued for 11, which is not before now, so the loop ends after one round.
  while (!m_Checks.empty() && m_Checks.front().Time < now) {
    const int32_t uid = m_Checks.front().PointUid;
    m_Checks.pop_front();
    const auto found = m_SpawnPointDict.find(uid);
    if (found == m_SpawnPointDict.end()) continue;
    m_Checks.push_back({now + CheckInterval, uid});
    engine::Guard([&, point = found->second] { SpawnSpawnPointCallback(*point); });
  }
}

void SpawnRegistry::SpawnSpawnPointCallback(VornSpawnObjectPoint& point) {
  const bool isWanted = point.SpawnPoint().AlwaysActive || IsAnybodyNear(point);
  if (isWanted && !point.IsSpawn) Spawn(point);
  // The two values are equal when the state is wrong: hidden while wanted, or shown while
  // unwanted. A point that is no longer wanted is hidden, not removed.
  if (point.IsHideInstance() == isWanted) point.SetHideInstance(!isWanted);
}

bool SpawnRegistry::IsAnybodyNear(const VornSpawnObjectPoint& point) const {
  const VornMapCell* cell = m_MapSystem.GetCellFromPosition(point.Position().X, point.Position().Z);
  if (cell != nullptr && m_MapSystem.CheckDeadPlayerWithRelevenceUser(*cell) > 0) return true;
  // A monster that has followed somebody away from its spawn point must not stop while players can
  // see it.
  const Instances& instances = point.InstanceSpawnList();
  return std::any_of(instances.begin(), instances.end(), [&](const Instance& instance) {
    if (instance->ObjectType != ObjectType::Monster) return false;
    return instance->Owner || !m_MapSystem.Perceivers(ObjectType::Monster, instance->UID).empty();
  });
}

void SpawnRegistry::Spawn(VornSpawnObjectPoint& point) {
  point.IsSpawn = true;
  const data::SpawnPoint& row = point.SpawnPoint();
  for (const Instance& instance : Instances(point.InstanceSpawnList())) {
    if (instance->IsSpawn) continue;
    m_SpawnSystem.SpawnInstance(instance, point.Position(), row.Rotation, row.Distance,
                                row.AlwaysActive);
  }
}

SpawnRegistry::Instance SpawnRegistry::Find(ObjectType objectType, int32_t uid) const {
  const auto found = m_Instances.find(uid);
  // Grid kinds are compared, not object types, so types that share a grid kind can stand for each
  // other.
  const bool isOfKind =
      found != m_Instances.end() && GridKindOf(found->second->ObjectType) == GridKindOf(objectType);
  return isOfKind ? found->second : nullptr;
}

Shared<net::SpawnResponse> SpawnRegistry::FindObjects(std::span<const int32_t> cellIds, float x,
                                                      float z, float squaredRadius) const {
  const auto response = engine::New<net::SpawnResponse>();
  if (data::UserCache()->TimeState == net::MatchTimeState::MatchEnd) return response;

  std::unordered_set<int32_t> listed;
  const auto list = [&](const InstanceData& instance, bool isAlwaysActive) {
    // A thing can turn up both in a cell and in the always active pass below, and is listed once.
    if (!listed.insert(instance.UID).second) return;
    if (instance.ObjectType != ObjectType::Monster) {
      response->ItemList.Add(instance.ToSpawnData(isAlwaysActive));
    } else if (const MonsterRef monster = FindMonster(instance.UID)) {
      response->MonsterList.Add(DescribeMonster(*monster));
    }
  };
  // Only things that have their position. The others are announced when they appear.
  for (int32_t cellId : cellIds) {
    for (GridKind kind : {GridKind::Monster, GridKind::Item, GridKind::Equipment, GridKind::Reward,
                          GridKind::Shop, GridKind::VirtualCurrency}) {
      for (int32_t uid : m_MapSystem.GetCellByID(cellId).Ids(kind)) {
        const auto found = m_Instances.find(uid);
        if (found == m_Instances.end()) continue;
        const InstanceData& instance = *found->second;
        const Vector3 place = instance.RefferenceObject ? instance.RefferenceObject->Position()
                                                        : instance.Position().ToVector3();
        // Height is left out and the bound is inclusive: offsets of 30 and 40 give 900 + 1600 =
        // 2500, which still passes for a squared radius of 2500.
        if ((place.XZ() - engine::Vector2(x, z)).LengthSquared() > squaredRadius) continue;
        list(instance, m_MapSystem.IsAlwaysActive(kind, uid));
      }
    }
  }
  // These are listed whatever their cell or distance. RemoveSpawnPoint clears this list along with
  // the dictionary, so at() finds the point.
  for (int32_t pointUid : m_SpawnPointAlwaysActiveList) {
    for (const Instance& instance : m_SpawnPointDict.at(pointUid)->InstanceSpawnList()) {
      const std::optional<GridKind> kind = GridKindOf(instance->ObjectType);
      if (kind && m_MapSystem.IsAlwaysActive(*kind, instance->UID)) list(*instance, true);
    }
  }
  return response;
}

std::vector<Shared<net::MonsterDetail>> SpawnRegistry::FindMonstersInArea(
    std::span<const int32_t> cellIds) const {
  std::vector<Shared<net::MonsterDetail>> monsters;
  for (int32_t cellId : cellIds) {
    // The search goes by the cell of the spawn point, not of the monster, so a monster that has
    // wandered off is still found through its point.
    for (int32_t pointUid : m_MapSystem.GetCellByID(cellId).Ids(GridKind::SpawnPoint)) {
      for (const Instance& instance : m_SpawnPointDict.at(pointUid)->InstanceSpawnList()) {
        if (instance->ObjectType != ObjectType::Monster) continue;
        if (const MonsterRef monster = FindMonster(instance->UID))
          monsters.push_back(DescribeMonster(*monster));
      }
    }
  }
  return monsters;
}

}  // namespace battle::server
