#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/reflect/Shared.h"

namespace data {
struct WorldMap;
}

namespace battle {

// Loads monsters and equipment in advance, one after the other, so that a match does not stall when
// one of them appears. The callback runs once, when the whole list is loaded. Progress runs from 0
// to 1 for each list that is not empty. Ids without a row are skipped.
class MapAssetPreloader {
 public:
  using Ids = std::vector<int32_t>;
  using Done = std::function<void()>;
  using Progress = std::function<void(float)>;

  // Loads the map's monsters, all equipment, and everything that these can summon.
  static engine::Routine Preload(engine::Shared<data::WorldMap> worldMap,
                                 Progress loadCallback = nullptr);

  // Puts one copy of each monster into the pools. The battle server skips this, because it needs no
  // bodies.
  static engine::Routine PreloadMonster(Ids ids, Done callback = nullptr,
                                        Progress loadCallback = nullptr);
  static engine::Routine PreloadMonster(int32_t id, Done callback = nullptr);
  // Loads the monsters that these monsters summon, but not those that the summoned ones summon in
  // turn.
  static engine::Routine PreloadMonsterFromMonsterSkill(Ids ids, Done callback = nullptr,
                                                        Progress loadCallback = nullptr);
  static engine::Routine PreloadMonsterFromEquipmentSkill(Ids equipmentIds, Done callback = nullptr,
                                                          Progress loadCallback = nullptr);
  static engine::Routine PreloadEquipment(Ids ids, Done callback = nullptr,
                                          Progress loadCallback = nullptr);

  // The ids of all weapons, armour and relics in the table, without cards and fashion.
  static Ids AllEquipment();
};

}  // namespace battle
