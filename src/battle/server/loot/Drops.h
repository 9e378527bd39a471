#pragma once

#include <cstdint>

#include "battle/actors/BattleTypes.h"
#include "battle/server/loot/SpawnHost.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace data {
struct ItemDistributeSpecific;
}

namespace net {
struct InventoryData;
}

namespace battle::server {

bool IsRelic(int32_t equipmentId);
// The chance, from 0 to 1, that this row of a monster's drop table yields its item. The killer may
// be none.
float CalculateDropRate(const data::MonsterReward& row, ActorRef killer);

// Creates what falls to the ground during a match. Each drop gets its own spawn point. Money goes
// straight to the player who earned it.
class Drops {
 public:
  net::ZarnMatchType MatchType = {};
  bool IsRelicSpawned = false;  // monsters drop only one relic per match

  Drops(VornSpawnerSystem& spawner, Ref<SpawnHost> host) : m_SpawnSystem(spawner), m_Host(host) {}

  void OfMonster(int32_t monsterId, const net::Position& position, ActorRef killer);
  void OfPlayer(VornActorCharacter& player, ActorRef killer);
  // Creates a box with copies of everything worn and carried. None for an empty inventory.
  void BackpackOf(const net::InventoryData& inventory, const net::Position& position);
  void OfBox(std::span<const data::ItemDistributeSpecific> contents, const net::Position& position,
             int32_t openerId);
  void OfSlot(const net::SlotData& slot, const net::Position& position);
  void CollectedMoney(int32_t amount, int32_t userId);

 private:
  // What a death or an opened box leaves on the ground.
  struct Heap {
    Instances Things;
    std::vector<int32_t> Materials;  // item ids; each one drops only once
    int32_t Money = 0;
    bool HasRelic = false;
  };

  InstanceData& Add(Heap& heap, framework::ObjectType kind, int32_t id);
  void AddRow(Heap& heap, const data::MonsterReward& row, ActorRef killer);
  void AddItem(Heap& heap, const data::Item& item, ActorRef killer);
  void AddReward(Heap& heap, const data::Reward& reward, ActorRef killer);
  void AddContents(Heap& heap, std::span<const data::ItemDistributeSpecific> contents);
  Heap CopyOf(const net::InventoryData& inventory);
  void Scatter(const Heap& heap, const net::Position& position, framework::ObjectType pointType);
  void PayKiller(ActorRef killer, int32_t money, data::RefAttribute occasion);

  VornSpawnerSystem& m_SpawnSystem;
  Ref<SpawnHost> m_Host;
};

}  // namespace battle::server
