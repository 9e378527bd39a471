/*
 * Keeps terrain tiles alive for as long as positions are reported near them. reportLocation moves
 * the deadlines of the surrounding tiles, and Manage compares them with the clock once a second,
 * destroying expired tiles and starting Load for needed ones. Each successful Load schedules a
 * pass that links adjacent tiles. The reports and the loading meet only in terrainDictionary, so a
 * tile expires by itself when its reports stop.
 */
#include "presentation/map/TerrainManager.h"

#include <cmath>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/graphics/Terrain.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace presentation {

using engine::Time;

REGISTER_CLASS(TerrainManager, "Zarn.Vorn.Map.TerrainManager");

namespace {

struct LiveManager {
  engine::Ref<TerrainManager> instance;
};

template <class Visit>
void ForEachKey(Visit visit) {
  for (int x = 0; x < TerrainKey::xMax; ++x) {
    for (int z = 0; z < TerrainKey::zMax; ++z) visit(TerrainKey{x, z});
  }
}

}  // namespace

TerrainKey TerrainKey::At(const engine::Vector3& position) {
  // Rounds down instead of towards zero, so that x = -10 gives column -1, which isValid rejects,
  // and not column 0. The position (1250, 0, 700) gives the key (2, 1).
  return {int(std::floor(position.x / terrainSize)), int(std::floor(position.z / terrainSize))};
}

std::vector<TerrainKey> TerrainKey::getNeighbors() const {
  std::vector<TerrainKey> keys;
  if (!isValid()) {
    engine::LogWarning("Calling getNeighbors with invalid key");
    return keys;
  }
  // Goes from the highest row down. At the corner (0, 0) four keys remain: (0, 1), (1, 1), (0, 0)
  // and (1, 0).
  for (int row = z + 1; row >= z - 1; --row) {
    for (int column = x - 1; column <= x + 1; ++column) {
      if (const TerrainKey key{column, row}; key.isValid()) keys.push_back(key);
    }
  }
  return keys;
}

std::string TerrainKey::ToString() const {
  return engine::Format("Terrain{0}_{1}", x, z);
}

void TerrainManager::OnCreate() {
  auto& instance = engine::Local<LiveManager>().instance;
  // A second manager removes its own object and leaves the first one registered.
  if (instance) return GetObject().Destroy();
  instance = this;
}

void TerrainManager::OnStart() {
  CallEvery(0, 1, [this] { Manage(); });
}

void TerrainManager::reportLocation(const engine::Vector3& position) {
  const auto manager = engine::Local<LiveManager>().instance;
  if (!manager) return;
  const TerrainKey here = TerrainKey::At(position);
  if (!here.isValid()) return engine::LogWarning("Player outside terrain area");
  // The list includes the tile under the position itself.
  for (const TerrainKey key : here.getNeighbors()) {
    manager->terrainDictionary[key.x][key.z].lastNeeded = Time::Now() + 1;
  }
}

engine::Ref<engine::Terrain> TerrainManager::getTerrain(TerrainKey tk) const {
  return tk.isValid() ? terrainDictionary[tk.x][tk.z].terrain : nullptr;
}

void TerrainManager::setNeighbors(TerrainKey tk) {
  const auto terrain = getTerrain(tk);
  if (!terrain) return;
  // getTerrain returns null for keys outside the grid, so tiles at the border need no special
  // case.
  terrain->SetNeighbors(getTerrain({tk.x - 1, tk.z}), getTerrain({tk.x, tk.z + 1}),
                        getTerrain({tk.x + 1, tk.z}), getTerrain({tk.x, tk.z - 1}));
}

void TerrainManager::Manage() {
  ForEachKey([this](TerrainKey key) {
    TerrainValue& tile = terrainDictionary[key.x][key.z];
    // A deadline starts at 0, so a tile counts as expired until its first report.
    if (tile.lastNeeded <= Time::Now()) {
      if (tile.terrain) tile.terrain->GetObject().Destroy();
    } else if (!tile.terrain && !std::exchange(tile.isLoading, true)) {
      StartRoutine(Load(key));
    }
  });
  // The whole grid is linked again, because a new tile also changes the links of the tiles beside
  // it.
  if (lastSetNeighbors == 0 || lastSetNeighbors > Time::Now()) return;
  lastSetNeighbors = 0;
  ForEachKey([this](TerrainKey key) { setNeighbors(key); });
}

// The deadline is not checked after the waiting. A tile that expired meanwhile is still created,
// and the next Manage destroys it.
engine::Routine TerrainManager::Load(TerrainKey tk) {
  const auto request = engine::Assets::Current().LoadLater<engine::TerrainData>(tk.ToString());
  co_await request;
  if (!request->Result()) {
    // The tile stays marked as loading, so that it is not asked for again.
    engine::LogError("Unable to find terrain " + tk.ToString());
    co_return;
  }
  co_await engine::NextFrame();
  const auto land = engine::Terrain::Create(request->Result());
  land->SetPosition(tk.getPos());
  TerrainValue& tile = terrainDictionary[tk.x][tk.z];
  tile.terrain = land->GetComponent<engine::Terrain>();
  tile.isLoading = false;
  // Each arrival postpones the pass, so tiles that arrive close together share one. After arrivals
  // at 10.0 and 10.4, the first Manage from 11.4 on links them.
  lastSetNeighbors = Time::Now() + 1;
}

}  // namespace presentation
