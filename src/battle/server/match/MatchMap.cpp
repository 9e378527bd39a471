/*
 * Loads the map's templates and copies them under the owner, then picks waiting places for the
 * parties on it. Load stores the map's row in the shared match data, and FindPositionForSpawnActor
 * reads the size of the match and the spawn point from that row, so a Load must have succeeded
 * first.
 */
#include "battle/server/match/MatchMap.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>

#include "battle/server/match/MatchParties.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/world/MapAssetPreloader.h"
#include "battle/world/VornWorldMapObject.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/MapTables.h"
#include "engine/core/Object.h"
#include "engine/navigation/Navigation.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/util/MathHelper.h"

namespace battle::server {
namespace {

using framework::ZarnFramework;

constexpr float PreparationVarient = 20;  // metres around the middle of a party's cell
constexpr float AcceptableSpawnMapHieght = 1;
constexpr float StepsApart = 2;  // metres between the members of a party

engine::Shared<VornWorldMapObject> LoadMapObject(const std::string& assetPath) {
  const auto resources = ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const std::string detailed = assetPath + ".hd";
  std::error_code error;
  // With the error code, a failed lookup counts as a missing file instead of throwing, and the
  // plain asset is loaded.
  const bool hasDetailed = std::filesystem::exists(resources->GetLocalAssetPath(detailed), error);
  return resources->Loader()->LoadAssetBundleAsset<VornWorldMapObject>(
      hasDetailed ? detailed : assetPath, true);
}

bool IsLowGround(const engine::Vector3& place) {
  const auto ground =
      engine::Navigation::NearestPoint(place, 2, engine::NavAreaMask(engine::NavArea::Walkable));
  // Candidates have the height 0, so this refuses places whose nearest walkable ground is more
  // than 1 above or below it.
  return ground && std::abs(ground->y) <= AcceptableSpawnMapHieght;
}

}  // namespace

bool MatchMap::Load(int32_t mapId) {
  // The row is tested too, because m_MapId is 0 before any map is loaded.
  if (m_Match.m_WorldMap && mapId == m_Match.m_MapId) return true;
  const auto row = data::FindRow<data::WorldMap>(mapId);
  const auto mapObject = row ? LoadMapObject(row->AssetPath) : nullptr;
  // Everything that can fail comes before the first change, so a failed call leaves the former map
  // in place. Only the navigation mesh is required; the other templates may be missing.
  if (!mapObject || !mapObject->NavMeshTemplate) return false;

  for (const auto& object : std::exchange(m_MapServerObjectsList, {})) {
    if (object) object->DestroyNow();
  }
  m_Match.m_MapId = mapId;
  m_Match.m_WorldMap = row;
  ZarnFramework::GetSystem<VornMapSystem>()->SetMapSize(row->SizeX, row->SizeZ);
  for (const auto& original :
       {mapObject->NavMeshTemplate, mapObject->AreaEffectTemplate, mapObject->HidingAreaTemplate}) {
    if (!original) continue;
    m_MapServerObjectsList.push_back(engine::Object::Copy(original, &m_Owner.GetObject()));
  }
  m_Owner.StartRoutine(MapAssetPreloader::Preload(row));
  return true;
}

engine::Vector3 MatchMap::FindPositionForSpawnActor(const DataMemberParty& member) const {
  const int32_t seed = member.RoomId;
  // Each member searches separately, and equal draws lead them all to the same candidate without
  // any stored result.
  const SeededDraws draws(seed);  // the same for all members
  const data::WorldMap& map = *m_Match.m_WorldMap;
  // With 100 players there are 25 cells, and room 57 gets the spiral index 57 % 25 + 1 = 8. Rooms
  // whose ids differ by a multiple of 25 share a cell. The minimum of 1 prevents a division by
  // zero in small matches.
  const int32_t cells = std::max(map.MaxPlayer / PARTY_SIZE, 1);
  const engine::Vector2 cell = framework::MathHelper::GetSpiralPositionByIndex(seed % cells + 1);
  const auto around = [](float centre, float cellIndex) {
    // Cells are 40 m wide and touch without overlapping: around a centre of 100, cell 0 covers 80
    // to 120 and cell 1 covers 120 to 160.
    return centre + RuleDice().NextFloat(-PreparationVarient, PreparationVarient) +
           cellIndex * PreparationVarient * 2;
  };
  for (int attempt = 0; attempt < 30; ++attempt) {
    // The braces guarantee that x is drawn before z, which keeps the result equal for all members.
    const engine::Vector3 candidate{around(map.SpawnPointX, cell.x), 0,
                                    around(map.SpawnPointZ, cell.y)};
    const std::array places{candidate, candidate + engine::Vector3(StepsApart, 0, 0),
                            candidate + engine::Vector3(0, 0, StepsApart),
                            candidate + engine::Vector3(StepsApart, 0, StepsApart)};
    // All four places must fit, whatever the size of the party, or members could settle on
    // different candidates. OrderMember starts at 1, so member 1 gets places[1] and member 4 gets
    // places[0].
    if (std::ranges::all_of(places, IsLowGround)) return places[member.OrderMember % places.size()];
  }
  return {};
}

}  // namespace battle::server
