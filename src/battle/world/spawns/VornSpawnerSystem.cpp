/*
 * Turns rows of spawn data into spawn points with instances, and places single instances on the
 * map. A routine draws each row by its chance and creates its point at once or after its elapse
 * time. Points go out through SpawnPointCallback; SpawnInstance later places an instance and
 * reports it through SpawnInstanceCallback. A delayed row can name an earlier point by RefId, and
 * then changes what that point will spawn instead of adding a new one.
 */
#include "battle/world/spawns/VornSpawnerSystem.h"

#include "battle/world/spawns/Placement.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"

namespace battle {

using engine::Routine;
using engine::Shared;
using framework::ObjectType;

REGISTER_CLASS(VornSpawnerSystem, "Zarn.Vorn.Controller.Spawn.VornSpawnerSystem");

namespace {

constexpr int SPAWNPOINT_BATCH_SIZE = 50;
constexpr float SPAWNPOINT_BATCH_INTERVAL = 0.1F;  // seconds
constexpr float NOTIFICATION_DELAY = 10;           // seconds between the announcement and the spawn

template <class Row>
std::string AssetPathOfRow(int32_t id) {
  return data::Tables().GetMasterData<Row>(id)->AssetPath;
}

// General if the row is not a monster.
data::CharacterMonsterType MonsterTypeOf(const data::SpawnPoint& row) {
  if (row.ObjectType != ObjectType::Monster) return data::CharacterMonsterType::General;
  return data::Tables().GetMasterData<data::CharacterMonster>(row.SpawnKeyValue)->Type;
}

}  // namespace

void VornSpawnerSystem::GenerateSpawnPoint(const engine::List<Row>& spawnPoints) {
  StartRoutine(DoGenerateSpawnPoint(spawnPoints));
}

// The list is taken by value, because the routine goes on after the call that started it has
// returned.
Routine VornSpawnerSystem::DoGenerateSpawnPoint(engine::List<Row> rows) {
  co_await engine::Seconds(data::GameConfigModel::I().DelaySpawnTime);
  SpawnPoints.clear();
  // Rows are cloned because ObjectType and SpawnKeyValue are changed later, which must not reach
  // the caller's rows.
  for (const Row& row : rows) SpawnPoints.push_back(row.Clone());

  engine::Random& random = engine::Local<engine::Random>();
  std::vector<Row> bosses;
  float offsetTime = 0;
  int batchCount = 0;
  // Loops over a copy, which stays valid if SpawnPoints changes while the routine waits between
  // batches.
  for (const Row& row : std::vector(SpawnPoints)) {
    // With a Chance of 0.25, a draw of 0.2 keeps the row and 0.3 drops it.
    if (random.NextFloat() > row->Chance) continue;
    if (MonsterTypeOf(*row) == data::CharacterMonsterType::Boss) {
      bosses.push_back(row);
      continue;
    }
    // Must come before the point is created, since InstancesOf copies the type.
    // ReadyToSendNotification announces an airdrop only for AlertDrop.
    if (row->ObjectType == ObjectType::Reward && row->IsAlert)
      row->ObjectType = ObjectType::AlertDrop;
    CreateSpawnPoint(row, offsetTime);
    // Only created rows count towards a batch, not dropped rows or bosses. After 120 created rows
    // there have been two pauses, and offsetTime is 0.2.
    if (++batchCount % SPAWNPOINT_BATCH_SIZE != 0) continue;
    co_await engine::Seconds(SPAWNPOINT_BATCH_INTERVAL);
    offsetTime += SPAWNPOINT_BATCH_INTERVAL;
  }
  // Bosses that passed their draw compete for one place, so a pass creates at most one of them.
  if (!bosses.empty())
    CreateSpawnPoint(bosses[std::size_t(random.NextInt(0, int32_t(bosses.size())))], offsetTime);
}

// Only builds a row. Unlike the overload that takes a list, it creates no point and leaves
// SpawnPoints alone.
VornSpawnerSystem::Row VornSpawnerSystem::GenerateSpawnPoint(const net::Position& position,
                                                             ObjectType objectType,
                                                             float distance) {
  const Row row = Row::New();
  row->SetPosition(engine::New<net::Position>(position));
  row->ObjectType = objectType;
  row->Distance = distance;
  row->SpawnAmount = 1;
  row->Chance = 1;
  return row;
}

void VornSpawnerSystem::CreateSpawnPoint(const Row& spawnPoint, float offsetTime) {
  if (spawnPoint->ElapseTime > 0) {
    // ElapseTime counts from the first batch, so the pauses so far are subtracted. A row of 30
    // seconds in the third batch waits 29.8.
    StartRoutine(SpawnByElapseTime(spawnPoint, spawnPoint->ElapseTime - offsetTime));
  } else {
    CreateSpawnPoint(spawnPoint, InstancesOf(*spawnPoint));
  }
}

void VornSpawnerSystem::CreateSpawnPoint(const Row& spawnPoint, const Instances& instanceList) {
  if (!spawnPoint) return;
  const Point point = Point::New(SpawnPointUniqueID(), spawnPoint, instanceList);
  // Only the rows of the map can be referred to later.
  if (spawnPoint->Id != 0) SpawnObjectPoints.push_back(point);
  // Runs after the point is stored, so PointOfRow can already find it. A point whose row id is 0
  // is not kept here and is only handed to the callback.
  SpawnPointCallback(point);
}

Routine VornSpawnerSystem::SpawnByElapseTime(Row row, float seconds) {
  // For 30 seconds it waits 20, announces and waits 10 more. For 4 seconds the lead is 4, so the
  // announcement comes at once.
  const float lead = std::min(seconds, NOTIFICATION_DELAY);
  co_await engine::Seconds(seconds - lead);
  if (row->IsAlert) ReadyToSendNotification(*row);
  co_await engine::Seconds(lead);
  ReadyToSpawn(row);
}

void VornSpawnerSystem::ReadyToSendNotification(const data::SpawnPoint& row) {
  // Nothing is announced if the replaced point has already spawned, because ReadyToSpawn will then
  // drop the row.
  if (const Point replaced = PointOfRow(row.RefId); replaced && replaced->IsSpawn) return;
  const data::CharacterMonsterType type = MonsterTypeOf(row);
  if (row.ObjectType == ObjectType::AlertDrop) {
    OnAirdropDue(NOTIFICATION_DELAY, row);
  } else if (type == data::CharacterMonsterType::MiniBoss ||
             type == data::CharacterMonsterType::Boss) {
    OnMonsterDue(NOTIFICATION_DELAY, row);
  }
}

void VornSpawnerSystem::ReadyToSpawn(const Row& row) {
  const Point replaced = PointOfRow(row->RefId);
  if (!replaced) return CreateSpawnPoint(row, InstancesOf(*row));
  if (replaced->IsSpawn) return;
  // Only the key is taken over; the place, kind and amount of the replaced point stay. The
  // instances hold their own copy of the key, so they are updated too.
  replaced->SpawnPoint().SpawnKeyValue = row->SpawnKeyValue;
  for (const auto& instance : replaced->InstanceSpawnList()) {
    // A point can be partly spawned, and instances already on the map keep their id.
    if (!instance->IsSpawn) instance->ID = row->SpawnKeyValue;
  }
}

// CreateSpawnPoint stores no point with row id 0, so a RefId of 0 finds nothing and the row gets a
// point of its own.
VornSpawnerSystem::Point VornSpawnerSystem::PointOfRow(int32_t rowId) const {
  for (const Point& point : SpawnObjectPoints) {
    if (point->SpawnPoint().Id == rowId) return point;
  }
  return nullptr;
}

Instances VornSpawnerSystem::InstancesOf(const data::SpawnPoint& row) {
  // An amount of 0 or less still gives one instance.
  Instances instances(std::size_t(std::max(row.SpawnAmount, 1)));
  for (Shared<InstanceData>& instance : instances) {
    instance = engine::New<InstanceData>();
    instance->ID = row.SpawnKeyValue;
    instance->UID = InstanceUniqueID();
    instance->ObjectType = row.ObjectType;
    instance->DropItemType = row.GetDropItemType();
    // A single instance appears exactly at its point; with an amount of 3, all three are scattered
    // around it.
    instance->IsRandom = row.SpawnAmount > 1;
    instance->Rotation = row.Rotation;
  }
  return instances;
}

void VornSpawnerSystem::SpawnInstance(const Shared<InstanceData>& instance,
                                      const net::Position& center, float rotation, float distance,
                                      bool alwaysActive) {
  // Without an asset path nothing appears, and IsSpawn stays false.
  if (AssetPathOf(instance->ObjectType, instance->ID).empty()) return;
  engine::Vector3 place = ChoosePlace(*instance, center, distance);
  if (instance->ObjectType == ObjectType::Monster) {
    if (!BuildMonster(*instance, place, rotation, alwaysActive)) return;
    // Read back from the actor, because placing the agent on the navmesh can shift it from the
    // chosen place.
    place = instance->RefferenceObject->Position();
  }
  instance->SetPosition(net::Position(place));
  instance->Rotation = rotation;
  instance->IsSpawn = true;
  // Called last, so receivers see the final position, rotation and IsSpawn.
  SpawnInstanceCallback(instance, alwaysActive);
}

Shared<data::CharacterMonster> VornSpawnerSystem::LoadMonster(int32_t id) {
  return data::FindRow<data::CharacterMonster>(id);
}

Shared<data::Reward> VornSpawnerSystem::LoadReward(int32_t id) {
  return data::FindRow<data::Reward>(id);
}

Shared<data::Shop> VornSpawnerSystem::LoadShop(int32_t id) {
  return data::FindRow<data::Shop>(id);
}

Shared<data::Item> VornSpawnerSystem::LoadItem(int32_t id) {
  return data::FindRow<data::Item>(id);
}

Shared<data::Equipment> VornSpawnerSystem::LoadEquipment(int32_t id) {
  return data::FindRow<data::Equipment>(id);
}

Shared<data::VirtualCurrency> VornSpawnerSystem::LoadVirtualCurrency(int32_t id) {
  return data::FindRow<data::VirtualCurrency>(id);
}

Shared<data::RewardDetail> VornSpawnerSystem::LoadRewardDetail(int32_t id) {
  return data::FindRow<data::RewardDetail>(id);
}

// Goes through the whole table, because a monster can have several rows. The result is empty if it
// has none.
std::vector<Shared<data::MonsterReward>> VornSpawnerSystem::LoadMonsterReward(int32_t monsterId) {
  std::vector<Shared<data::MonsterReward>> rows;
  data::Tables().ForEachRow<data::MonsterReward>([&](const Shared<data::MonsterReward>& row) {
    if (row->MonsterId == monsterId) rows.push_back(row);
  });
  return rows;
}

std::string VornSpawnerSystem::AssetPathOf(ObjectType objectType, int32_t id) {
  switch (objectType) {
    case ObjectType::Monster:
      return AssetPathOfRow<data::CharacterMonster>(id);
    case ObjectType::Reward:
    // An alert drop keeps the key of the reward it was made from, so both use the same table.
    case ObjectType::AlertDrop:
      return AssetPathOfRow<data::Reward>(id);
    case ObjectType::Shop:
      return AssetPathOfRow<data::Shop>(id);
    case ObjectType::Item:
    case ObjectType::Trap:
      return AssetPathOfRow<data::Item>(id);
    case ObjectType::Equipment:
      return AssetPathOfRow<data::Equipment>(id);
    case ObjectType::Currency:
      return AssetPathOfRow<data::VirtualCurrency>(id);
    default:
      // An empty path makes SpawnInstance skip the kinds not listed here.
      return {};
  }
}

}  // namespace battle
