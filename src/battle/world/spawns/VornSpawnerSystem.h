#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/world/spawns/VornSpawnObjectPoint.h"
#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnBaseSystem.h"

namespace data {
struct CharacterMonster;
struct Equipment;
struct Item;
struct MonsterReward;
struct Reward;
struct RewardDetail;
struct Shop;
struct VirtualCurrency;
}  // namespace data

namespace battle {

// Creates spawn points from the rows of a map, assigns unique ids to everything that is spawned,
// and positions the instances. Clients use only the ids and the searches.
class VornSpawnerSystem : public framework::ZarnBaseSystem {
 public:
  using Row = engine::Shared<data::SpawnPoint>;
  using Point = engine::Shared<VornSpawnObjectPoint>;

  engine::Event<const Point&> SpawnPointCallback;
  // An instance was given its position. The flag says whether it is visible from anywhere.
  engine::Event<const engine::Shared<InstanceData>&, bool> SpawnInstanceCallback;
  // An airdrop, boss or mini-boss will appear after this many seconds.
  engine::Event<float, const data::SpawnPoint&> OnAirdropDue;
  engine::Event<float, const data::SpawnPoint&> OnMonsterDue;

  std::vector<Row> SpawnPoints;          // copies of the map's rows for this match
  std::vector<Point> SpawnObjectPoints;  // The points made from those rows.

  // Each call returns the next id, starting with 1.
  int32_t InstanceUniqueID() { return ++m_InstanceUID; }
  int32_t SpawnPointUniqueID() { return ++m_SpawnPointUID; }

  // Call it once, when play begins. The points appear over the next few seconds.
  void GenerateSpawnPoint(const engine::List<Row>& spawnPoints);
  // Creates a row for a spawn point that no table contains: one thing, at once, within this
  // distance.
  static Row GenerateSpawnPoint(const net::Position& position, framework::ObjectType objectType,
                                float distance);
  // A row with an ElapseTime is delayed by that time minus the offset.
  void CreateSpawnPoint(const Row& spawnPoint, float offsetTime);
  void CreateSpawnPoint(const Row& spawnPoint, const Instances& instanceList);
  // Does nothing if the instance has no row or asset, or if there is no ground for a monster.
  void SpawnInstance(const engine::Shared<InstanceData>& instance, const net::Position& center,
                     float rotation, float distance, bool alwaysActive);

  // None if there is no such row.
  static engine::Shared<data::CharacterMonster> LoadMonster(int32_t id);
  static engine::Shared<data::Reward> LoadReward(int32_t id);
  static engine::Shared<data::Shop> LoadShop(int32_t id);
  static engine::Shared<data::Item> LoadItem(int32_t id);
  static engine::Shared<data::Equipment> LoadEquipment(int32_t id);
  static engine::Shared<data::VirtualCurrency> LoadVirtualCurrency(int32_t id);
  static engine::Shared<data::RewardDetail> LoadRewardDetail(int32_t id);
  static std::vector<engine::Shared<data::MonsterReward>> LoadMonsterReward(int32_t monsterId);
  // The path of the catalogue asset of a thing; empty if the thing is unknown.
  static std::string AssetPathOf(framework::ObjectType objectType, int32_t id);

 private:
  engine::Routine DoGenerateSpawnPoint(engine::List<Row> rows);
  engine::Routine SpawnByElapseTime(Row row, float seconds);
  void ReadyToSendNotification(const data::SpawnPoint& row);
  void ReadyToSpawn(const Row& row);
  Point PointOfRow(int32_t rowId) const;
  Instances InstancesOf(const data::SpawnPoint& row);

  int32_t m_InstanceUID = 0;
  int32_t m_SpawnPointUID = 0;
};

}  // namespace battle
