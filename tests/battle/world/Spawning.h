/*
 * Puts monsters, boxes and items into a running match and deals damage for the tests. A row
 * describes the spawn point, Spawn hands it to the spawner and lets the match run briefly, and
 * FindMonster turns the new instance's UID into the monster. The helpers work on the current
 * application, which must be the server's.
 */
#pragma once

#include "../StagedMatch.h"
#include "../server/Requests.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/cache/VornUserCache.h"

namespace battle {

using framework::ObjectType;

// Ids of monsters in the real tables.
inline constexpr int32_t ChalkBlob = 1, DustBunny = 3, Sprinkler = 5, ProfessorOwl = 7,
                         SnackMachine = 8;
inline constexpr int32_t Locker = 3001, TeachersDesk = 3003, Parcel = 3004;

inline VornSpawnerSystem& Spawner() {
  return *framework::ZarnFramework::GetSystem<VornSpawnerSystem>();
}

// Returns a row that spawns a single object with a unique id.
inline VornSpawnerSystem::Row SpawnRow(ObjectType type, int32_t id, float x, float z) {
  const auto row = VornSpawnerSystem::GenerateSpawnPoint({x, z}, type, 0);
  row->Id = Spawner().InstanceUniqueID();
  // Id identifies the row and must be unique, while SpawnKeyValue picks the kind of object.
  row->SpawnKeyValue = id;
  return row;
}

// Spawns the object. It appears at once if a player is near.
inline Shared<InstanceData> Spawn(StagedMatch& match, const VornSpawnerSystem::Row& row) {
  Spawner().CreateSpawnPoint(row, 0);
  match.Run(0.1);
  // The newest point is last in the list. With a SpawnAmount above one this returns just its first
  // object.
  return Spawner().SpawnObjectPoints.back()->InstanceSpawnList().front();
}

inline Shared<InstanceData> Spawn(StagedMatch& match, ObjectType type, int32_t id, float x, float z,
                                  bool isAlwaysActive = false) {
  const auto row = SpawnRow(type, id, x, z);
  row->AlwaysActive = isAlwaysActive;
  return Spawn(match, row);
}

inline MonsterRef SpawnMonster(StagedMatch& match, int32_t id, float x, float z) {
  return FindMonster(Spawn(match, ObjectType::Monster, id, x, z)->UID);
}

inline void Hurt(ActorRef victim, ActorRef attacker, int32_t amount = 1'000'000) {
  // The attacker may be null. The default amount is meant to kill, and immunity does not prevent
  // it.
  CombatSystem::I().PerformApplyDamage(victim,
                                       {.Caster = attacker, .Net = amount, .IsIgnoreImmune = true});
}

}  // namespace battle
