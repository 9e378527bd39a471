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

// Turns the rows of a map into spawn points, hands out the ids of all that is spawned, and gives
// instances their place. Clients use only its ids and look-ups.
class VornSpawnerSystem : public framework::ZarnBaseSystem {
 public:
  using Row = engine::Shared<data::SpawnPoint>;
  using Point = engine::Shared<VornSpawnObjectPoint>;

  engine::Event<const Point&> SpawnPointCallback;
  // The instance has its place; the flag says whether everybody sees it from anywhere.
  engine::Event<const engine::Shared<InstanceData>&, bool> SpawnInstanceCallback;
  // An airdrop, or a boss or mini-boss, is so many seconds away.
  engine::Event<float, const data::SpawnPoint&> OnAirdropDue;
  engine::Event<float, const data::SpawnPoint&> OnMonsterDue;

  std::vector<Row> SpawnPoints;          // this match's own copies of the map's rows
  std::vector<Point> SpawnObjectPoints;  // The points made from those rows.

  // Each call gives the next one, from 1.
  int32_t InstanceUniqueID() { return ++m_InstanceUID; }
  int32_t SpawnPointUniqueID() { return ++m_SpawnPointUID; }

  // Once, when play begins: the points appear over the following seconds.
  void GenerateSpawnPoint(const engine::List<Row>& spawnPoints);
  // A row for a point that no table has.
  static Row GenerateSpawnPoint(const net::Position& position, float rotation,
                                framework::ObjectType objectType, float distance, int32_t amount,
                                float chance, float respawnTime, float elapseTime,
                                bool alwaysActive);
  // A row with an ElapseTime waits that long, less the offset.
  void CreateSpawnPoint(const Row& spawnPoint, float offsetTime);
  void CreateSpawnPoint(const Row& spawnPoint, const Instances& instanceList);
  // Does nothing where the instance has no row or asset, or a monster no ground to stand on.
  void SpawnInstance(const engine::Shared<InstanceData>& instance, const net::Position& center,
                     float rotation, float distance, bool alwaysActive);

  // None where there is no such row.
  static engine::Shared<data::CharacterMonster> LoadMonster(int32_t id);
  static engine::Shared<data::Reward> LoadReward(int32_t id);
  static engine::Shared<data::Shop> LoadShop(int32_t id);
  static engine::Shared<data::Item> LoadItem(int32_t id);
  static engine::Shared<data::Equipment> LoadEquipment(int32_t id);
  static engine::Shared<data::VirtualCurrency> LoadVirtualCurrency(int32_t id);
  static engine::Shared<data::RewardDetail> LoadRewardDetail(int32_t id);
  static std::vector<engine::Shared<data::MonsterReward>> LoadMonsterReward(int32_t monsterId);
  // Of the catalogue asset of a thing; empty for an unknown thing.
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
