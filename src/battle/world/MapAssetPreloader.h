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

// Loads monsters and equipment ahead, one after the other, so that none of them makes a match
// pause. A callback runs once when its list is done; progress climbs to 1 for each list that has
// entries. Ids without a row are passed over.
class MapAssetPreloader {
 public:
  using Ids = std::vector<int32_t>;
  using Done = std::function<void()>;
  using Progress = std::function<void(float)>;

  // The map's monsters, what they and any equipment can summon, and all equipment.
  static engine::Routine Preload(engine::Shared<data::WorldMap> worldMap,
                                 Progress loadCallback = nullptr);

  // Puts one copy of each monster into the pools; the battle server needs no bodies.
  static engine::Routine PreloadMonster(Ids ids, Done callback = nullptr,
                                        Progress loadCallback = nullptr);
  static engine::Routine PreloadMonster(int32_t id, Done callback = nullptr);
  // The monsters that these monsters summon, but not those that the summoned ones do.
  static engine::Routine PreloadMonsterFromMonsterSkill(Ids ids, Done callback = nullptr,
                                                        Progress loadCallback = nullptr);
  static engine::Routine PreloadMonsterFromEquipmentSkill(Ids equipmentIds, Done callback = nullptr,
                                                          Progress loadCallback = nullptr);
  static engine::Routine PreloadEquipment(Ids ids, Done callback = nullptr,
                                          Progress loadCallback = nullptr);

  // The weapons, armour and relics of the table, without cards and fashion.
  static Ids AllEquipment();
};

}  // namespace battle
