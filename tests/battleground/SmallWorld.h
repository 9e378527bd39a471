/*
 * Rewrites the spawn table for tests that need known objects at known places, and delays the safe
 * zone.
 */
#pragma once

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "data/tables/MapTables.h"

namespace battleground {

constexpr int32_t GymShirt = 2001, Locker = 3001, Airdrop = 3004, SnackStand = 1, ChalkBlob = 1;

// Reduces the map to one object of each kind, around the middle of the plaza.
inline void SmallWorld(data::GameConfigModel& config, data::WorldMap& map) {
  using framework::ObjectType;
  // The copy is made before the clearing, because the wanted rows are looked up in it.
  const auto rows = map.SpawnPoints.Clone();
  map.SpawnPoints.Clear();
  const auto put = [&](ObjectType kind, int32_t id, float x, float z, float seconds = 0) {
    // The kind and id have to occur in the table, as the result is dereferenced at once.
    const auto row = *std::ranges::find_if(rows, [&](const auto& each) {
      return each->ObjectType == kind && each->SpawnKeyValue == id;
    });
    row->PositionX = x;
    // The table is flat, so its Y holds the z of the scene.
    row->PositionY = z;
    row->Chance = 1;
    row->Distance = 0;
    row->SpawnAmount = 1;
    row->ElapseTime = seconds;
    map.SpawnPoints.Add(row);
  };
  put(ObjectType::Reward, Locker, 116, 120);
  put(ObjectType::Equipment, GymShirt, 124, 116);
  put(ObjectType::Monster, ChalkBlob, 120, 150);
  put(ObjectType::Shop, SnackStand, 120, 104);
  put(ObjectType::Reward, Airdrop, 122, 122, 100);
  config.SafeZoneStartCountdown = 100;
}

}  // namespace battleground
