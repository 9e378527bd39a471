/*
 * Loads the assets of monsters and equipment before they are needed, as coroutines that wait for
 * one asset at a time. Preload gathers the distinct monsters of a map's spawn points, then awaits
 * four lists in turn: these monsters, those they summon, those that equipment summons, and the
 * equipment itself. The functions that take a list of ids end in LoadEach, which reports progress
 * and finally runs the callback. The two that search skills first turn their ids into a list of
 * summoned monsters and pass it to PreloadMonster.
 */
#include "battle/world/MapAssetPreloader.h"

#include <algorithm>

#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "engine/content/Assets.h"
#include "engine/core/Log.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace battle {
namespace {

using data::CatalogAssetManager;
using engine::Routine;
using engine::Shared;
using framework::ObjectType;
using Ids = MapAssetPreloader::Ids;
using Pools = framework::VornObjectPoolingManager;

constexpr const char* MONSTER_BASE_OBJECT_ASSET_PATH = "Prefab/Actor/Monster/Base/";
constexpr const char* MONSTER_BODY_OBJECT_ASSET_PATH = "Prefab/Actor/Monster/Body/";

// Keeps the order in which ids are first seen, so a monster with several spawn points is loaded
// once per list.
void AddOnce(Ids& ids, int32_t id) {
  if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

// For an effect with the key Summon, RefValue holds the id of the monster, which is why it is
// converted to a whole number.
void AddSummoned(Ids& monsters, const engine::List<Shared<data::SkillLevel>>& levels) {
  for (const auto& level : levels) {
    for (const auto& effect : level->SkillEffects) {
      if (data::Tables().GetMasterData<data::Effect>(effect->EffectId)->Key ==
          data::EffectKey::Summon) {
        AddOnce(monsters, int32_t(effect->RefValue));
      }
    }
  }
}

// Loads one asset after another, to spread the work over several frames.
Routine LoadEach(Ids ids, std::function<Routine(int32_t)> load, MapAssetPreloader::Done callback,
                 MapAssetPreloader::Progress loadCallback) {
  // The ids are taken by value, so they live as long as the coroutine, even if the caller's list
  // is gone after a suspension. An empty list skips the loop, which avoids a division by 0, and
  // still runs the callback.
  for (std::size_t done = 0; done < ids.size();) {
    co_await Pools::I().StartRoutine(load(ids[done]));
    // Counts before reporting, so four ids give 0.25, 0.5, 0.75 and 1.
    if (++done; loadCallback) loadCallback(float(done) / float(ids.size()));
  }
  if (callback) callback();
}

}  // namespace

Routine MapAssetPreloader::Preload(Shared<data::WorldMap> worldMap, Progress loadCallback) {
  Ids monsters;
  for (const auto& point : worldMap->SpawnPoints) {
    if (point->ObjectType == ObjectType::Monster) AddOnce(monsters, point->SpawnKeyValue);
  }
  // Passes a copy, because the next step searches the same monsters for summoning skills.
  co_await PreloadMonster(monsters, nullptr, loadCallback);
  co_await PreloadMonsterFromMonsterSkill(monsters, nullptr, loadCallback);
  co_await PreloadMonsterFromEquipmentSkill(AllEquipment(), nullptr, loadCallback);
  co_await PreloadEquipment(AllEquipment(), nullptr, loadCallback);
}

Routine MapAssetPreloader::PreloadMonster(Ids ids, Done callback, Progress loadCallback) {
  return LoadEach(
      std::move(ids), [](int32_t id) { return PreloadMonster(id); }, std::move(callback),
      std::move(loadCallback));
}

Routine MapAssetPreloader::PreloadMonster(int32_t id, Done callback) {
  using Asset = data::VornActorMonsterObject;
  // The asset has to be loaded before Get can find it below.
  co_await CatalogAssetManager::LoadAsync<data::CharacterMonster, Asset>(id);
  if (const auto asset = CatalogAssetManager::Get<data::CharacterMonster, Asset>(id)) {
    co_await Pools::AddAsync(ObjectType::Monster,
                             MONSTER_BASE_OBJECT_ASSET_PATH + asset->BaseObject, asset->BaseObject,
                             1, false);
    // The base object is pooled on a server too; only the body is left out there.
    if (!framework::IsServer()) {
      std::string body = MONSTER_BODY_OBJECT_ASSET_PATH + asset->BodyObject;
      // Only some bodies have a simpler version.
      const std::string plain = Pools::ConvertToLowAssetPath(body);
      // The simpler body is used only if the setting asks for it and its file exists. The name
      // passed to the pool is BodyObject in both cases, so it does not depend on which version was
      // loaded.
      if (Pools::GetIsSettingLowAsset() && engine::Assets::Current().Exists(plain + ".xml"))
        body = plain;
      co_await Pools::AddAsync(ObjectType::Monster, body, asset->BodyObject, 1, false);
    }
  } else {
    // A missing asset is only logged. The routine still finishes and runs its callback, so
    // LoadEach goes on with the next id.
    engine::LogError(engine::Format("Cannot preload monster id {0}", id));
  }
  if (callback) callback();
}

Routine MapAssetPreloader::PreloadMonsterFromMonsterSkill(Ids ids, Done callback,
                                                          Progress loadCallback) {
  // One list for all monsters, so a monster that several of them summon appears once. If none
  // summons anything, the list is empty and only the callback runs.
  Ids summoned;
  for (const int32_t id : ids) {
    const auto monster = data::Tables().GetMasterData<data::CharacterMonster>(id);
    for (const auto& state : monster->MonsterStates) {
      for (const auto& skill : state->MonsterSkills) AddSummoned(summoned, skill->SkillLevels);
    }
  }
  return PreloadMonster(std::move(summoned), std::move(callback), std::move(loadCallback));
}

Routine MapAssetPreloader::PreloadMonsterFromEquipmentSkill(Ids equipmentIds, Done callback,
                                                            Progress loadCallback) {
  Ids summoned;
  for (const int32_t id : equipmentIds) {
    const auto equipment = data::Tables().GetMasterData<data::Equipment>(id);
    for (const auto& skill : equipment->Skills) AddSummoned(summoned, skill->SkillLevelList);
  }
  return PreloadMonster(std::move(summoned), std::move(callback), std::move(loadCallback));
}

// Loads the assets into the catalogue only. Unlike monsters, equipment gets no copies in the pools
// here.
Routine MapAssetPreloader::PreloadEquipment(Ids ids, Done callback, Progress loadCallback) {
  const auto load = [](int32_t id) {
    return CatalogAssetManager::LoadAsync<data::Equipment, data::VornActorItemObject>(id);
  };
  return LoadEach(std::move(ids), load, std::move(callback), std::move(loadCallback));
}

// Searches the whole table at each call and returns the ids in the order of its rows.
Ids MapAssetPreloader::AllEquipment() {
  Ids ids;
  data::Tables().ForEachRow<data::Equipment>([&](const auto& row) {
    if (row->Type == net::EquipmentType::Equipment) ids.push_back(row->Id);
  });
  return ids;
}

}  // namespace battle
