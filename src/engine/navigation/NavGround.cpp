/*
 * Turns baked floor layers into a Detour navigation mesh and keeps it current while boxes are
 * added and removed. The constructor bakes the layers, builds a mesh tile from each and adds
 * missing links. Change only queues and counts obstacles; Refresh applies them when Query, Search
 * or Version is next called, or when the queue is full. FindNearest, Slide and WayAround go
 * through Query and so see the present mesh, while AreaOf and Mesh take it as it stands. The
 * filter and the polygons returned by Slide are shared state that later calls overwrite.
 */
#include "engine/navigation/NavGround.h"

#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/DetourTileCache.h>
#include <recastnavigation/DetourTileCacheBuilder.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <stdexcept>
#include <thread>

#include "engine/core/Log.h"
#include "engine/math/Quaternion.h"
#include "engine/navigation/NavBaker.h"
#include "engine/navigation/NavLinks.h"

namespace engine {
namespace {

constexpr int MaxObstacles = 2048;
constexpr float LongestObstacle = 400;
// Detour updates at most 64 tiles at a time and drops the rest. One obstacle can affect up to 8
// tiles.
constexpr int MaxChanges = 8;
constexpr const char* TooIntricate = "a part of the navigation mesh is too intricate to be built";
constexpr int TilesPerThread = 16;
constexpr int MaxNodes = 4096;       // limit of the search for a path that is needed at once
constexpr int ReferenceBits = 22;    // number of bits that Detour leaves for tile and polygon
constexpr float Farthest = 5000;     // greatest distance of a search for the mesh
constexpr float NarrowThing = 2.5f;  // greatest width that walkers are led around, as they see it
constexpr float LeastSlide = 0.05f;  // share of a step; a shorter slide does not choose the side
constexpr int MaxEdges = 64;         // of a polygon, counting the parts of those at a tile's border

// Gives polygons the bit of their area, which filters use.
struct AreaMarker : dtTileCacheMeshProcess {
  void process(dtNavMeshCreateParams* mesh, unsigned char* areas, unsigned short* flags) override {
    for (int i = 0; i < mesh->polyCount; ++i) {
      // Detour's tile cache reserves area 0 for unwalkable cells, so the layers hold areas one
      // higher. This must come before the mask, and AreaOf relies on it too.
      --areas[i];
      flags[i] = static_cast<unsigned short>(NavAreaMask(areas[i]));
    }
  }
};

// All layers of all tiles. Uses all processors.
std::vector<std::vector<uint8_t>> BakeLayers(const NavBaker& baker) {
  const int count = baker.Columns() * baker.Rows();
  std::vector<std::vector<std::vector<uint8_t>>> tiles(std::size_t{unsigned(count)});
  std::atomic<int> next = 0;
  const auto bake = [&] {
    // The atomic counter hands out each index once, so threads write to different elements and
    // need no lock.
    for (int i = next++; i < count; i = next++) {
      tiles[i] = baker.BakeTile(i % baker.Columns(), i / baker.Columns());
    }
  };
  {
    std::vector<std::jthread> helpers;
    // The calling thread bakes too, so 40 tiles give at most 40 / 16 = 2 threads, one of them a
    // helper. An unknown processor count is 0 and gives no helpers.
    const int most = std::min(int(std::thread::hardware_concurrency()), count / TilesPerThread);
    while (int(helpers.size()) < most - 1) helpers.emplace_back(bake);
    bake();
  }
  // The end of the block above has joined the helpers, so all tiles are complete. Their order does
  // not depend on the threads.
  std::vector<std::vector<uint8_t>> layers;
  for (auto& tile : tiles) std::move(tile.begin(), tile.end(), std::back_inserter(layers));
  return layers;
}

// Compares only x and z, so height is ignored. An outdated polygon gives false.
bool IsAbove(const dtNavMesh& mesh, dtPolyRef polygon, const Vector3& position) {
  const dtMeshTile* tile = nullptr;
  const dtPoly* shape = nullptr;
  if (dtStatusFailed(mesh.getTileAndPolyByRef(polygon, &tile, &shape))) return false;
  std::array<Vector3, DT_VERTS_PER_POLYGON> corners;
  for (int i = 0; i < shape->vertCount; ++i)
    dtVcopy(&corners[i].x, &tile->verts[shape->verts[i] * 3]);
  return dtPointInPolygon(&position.x, &corners[0].x, shape->vertCount);
}

}  // namespace

NavGround::NavGround(const NavGeometry& geometry)
    : m_AgentRadius(geometry.AgentRadius),
      m_MeshProcess(std::make_unique<AreaMarker>()),
      m_Tiles(dtAllocTileCache(), &dtFreeTileCache),
      m_Mesh(dtAllocNavMesh(), &dtFreeNavMesh),
      m_Query(dtAllocNavMeshQuery(), &dtFreeNavMeshQuery),
      m_Filter(std::make_unique<dtQueryFilter>()) {
  // The tile cache keeps pointers to this, the compressor and the mesh process, so all of them
  // must outlive it.
  static dtTileCacheAlloc memory;
  const NavBaker baker(geometry);
  m_Layers = BakeLayers(baker);

  dtTileCacheParams cache{};
  dtVcopy(cache.orig, &baker.Origin().x);
  cache.cs = NavBaker::CellSize;
  cache.ch = NavBaker::CellHeight;
  cache.width = cache.height = NavBaker::TileCells;
  cache.walkableHeight = NavBaker::AgentHeight;
  cache.walkableRadius = m_AgentRadius;
  cache.walkableClimb = NavBaker::StepHeight;
  cache.maxSimplificationError = 1.3f;
  cache.maxTiles = std::max(int(m_Layers.size()), 1);
  cache.maxObstacles = MaxObstacles;
  dtNavMeshParams mesh{};
  dtVcopy(mesh.orig, cache.orig);
  mesh.tileWidth = mesh.tileHeight = NavBaker::TileSize;
  mesh.maxTiles = cache.maxTiles;
  // Tile and polygon numbers share the 22 bits. 100 layers round up to 128 tiles, which take 7
  // bits and leave 15, or 32768 polygons per tile.
  mesh.maxPolys = 1 << (ReferenceBits - dtIlog2(dtNextPow2(unsigned(mesh.maxTiles))));
  const bool isReady = dtStatusSucceed(m_Tiles->init(&cache, &memory, &NavBaker::Compressor(),
                                                     m_MeshProcess.get())) &&
                       dtStatusSucceed(m_Mesh->init(&mesh)) &&
                       dtStatusSucceed(m_Query->init(m_Mesh.get(), 64));
  if (!isReady) throw std::runtime_error("no navigation mesh can be made of this ground");
  m_Search.emplace(*m_Mesh, MaxNodes);
  for (std::vector<uint8_t>& layer : m_Layers) {
    dtCompressedTileRef tile = 0;
    // Without flags, Detour neither copies nor frees the bytes. m_Layers must therefore stay
    // unchanged as long as the tile cache exists.
    m_Tiles->addTile(layer.data(), int(layer.size()), 0, &tile);
    if (dtStatusFailed(m_Tiles->buildNavMeshTile(tile, m_Mesh.get()))) {
      LogWarning(TooIntricate);
    }
  }
  // Has to wait for the last tile, because links join polygons of different tiles.
  if (!AddMissingLinks(*m_Mesh)) LogWarning(TooIntricate);
}

// Defined here because the header only declares the Detour types, and unique_ptr must know them to
// delete them.
NavGround::~NavGround() = default;

std::vector<uint32_t> NavGround::AddObstacle(const Vector3& center, Vector3 size,
                                             float yawDegrees) {
  size.x = Clamp(size.x, 0.0f, LongestObstacle);
  size.z = Clamp(size.z, 0.0f, LongestObstacle);
  // An obstacle that touches many tiles would be missing in some of them, so it is divided into
  // pieces.
  const float longestPiece = NavBaker::TileSize / 1.42f - 2 * m_AgentRadius;
  // With the radius added on both sides, a piece is at most 16 / 1.42 = 11.27 wide and its
  // diagonal 15.9, less than a tile. At any angle it reaches into two columns and two rows at
  // most. For a radius of 0.5, a size of 25 exceeds 10.27 twice and makes 3 pieces of 8.33.
  const int piecesX = 1 + int(size.x / longestPiece);
  const int piecesZ = 1 + int(size.z / longestPiece);
  const Vector3 piece(size.x / float(piecesX), size.y, size.z / float(piecesZ));
  // Detour blocks just the box it is given, so the radius is added here to keep the agents'
  // centres away from it.
  const Vector3 half = piece * 0.5f + Vector3(m_AgentRadius, 0, m_AgentRadius);
  const Quaternion turn = Quaternion::Euler(0, yawDegrees, 0);
  std::vector<uint32_t> numbers;
  for (int z = 0; z < piecesZ; ++z) {
    for (int x = 0; x < piecesX; ++x) {
      // Centres of the pieces before turning: -8.33, 0 and 8.33 for the 3 pieces above.
      const Vector3 offset((float(x) + 0.5f) * piece.x - size.x / 2, 0,
                           (float(z) + 0.5f) * piece.z - size.z / 2);
      const Vector3 place = center + turn * offset;
      uint32_t number = 0;
      Change([&] {
        return m_Tiles->addBoxObstacle(&place.x, &half.x, yawDegrees * Deg2Rad, &number);
      });
      numbers.push_back(number);
    }
  }
  return numbers;
}

void NavGround::RemoveObstacle(const std::vector<uint32_t>& numbers) {
  for (const uint32_t number : numbers) Change([&] { return m_Tiles->removeObstacle(number); });
}

// Queues one request. If it fails, the pending ones are applied and it is tried once more; after
// that it is dropped with a warning.
template <class Request>
void NavGround::Change(Request request) {
  if (m_Changes == MaxChanges) Refresh();
  ++m_Changes;
  if (dtStatusSucceed(request())) return;
  Refresh();  // removed obstacles make room for new ones
  ++m_Changes;
  if (dtStatusFailed(request())) LogWarning("there are too many obstacles on the ground");
}

std::optional<NavPoint> NavGround::FindNearest(const Vector3& position, float distance,
                                               uint32_t areas) {
  const float most = std::min(Farthest, distance);
  // Most searches find something nearby, so the range starts small and grows.
  for (float reach = std::min(most, 1.0f);; reach = std::min(reach * 4, most)) {
    NavPoint nearest;
    const Vector3 box = Vector3::One * reach;
    Query().findNearestPoly(&position.x, &box.x, &Filter(areas), &nearest.Polygon,
                            &nearest.Position.x);
    // The box reaches farther at its corners than along its axes. With a reach of 1, a hit 1.5
    // away in a corner may hide a place 1.2 straight ahead, so it is refused and the next, larger
    // box decides.
    if (nearest.Polygon != 0 && Distance(position, nearest.Position) <= reach) return nearest;
    if (reach >= most) return std::nullopt;
  }
}

NavArea NavGround::AreaOf(uint32_t polygon) {
  unsigned char area = 0;
  return dtStatusSucceed(m_Mesh->getPolyArea(polygon, &area)) ? NavArea(area)
                                                              : NavArea::NotWalkable;
}

// Searches breadth-first from the polygon of the place, through passages that touch the circle,
// until a polygon contains the aim. Otherwise the place ends at the wall point nearest to the aim.
// From leads back to the start and yields the polygons passed. An outdated polygon has no edges,
// so the place stays.
std::span<const uint32_t> NavGround::Slide(NavPoint& place, const Vector3& offset, uint32_t areas) {
  const dtNavMeshQuery& query = Query();
  const dtQueryFilter& filter = Filter(areas);
  const Vector3 aim = place.Position + offset, middle = place.Position + offset * 0.5f;
  // Only what lies in the circle around the way counts, so nothing is farther away than the aim.
  const float radius = offset.XZ().Length() / 2;
  const auto isNear = [&](float distanceSquared) {
    constexpr float slack = 1e-4f;
    return distanceSquared <= (radius + slack) * (radius + slack);
  };
  struct Visit {
    dtPolyRef Polygon;
    int From;
  };
  std::array<Visit, 64> visits{{{place.Polygon, -1}}};
  int count = 1, last = 0;
  // Standing still is the first candidate: a wall point must be nearer to the aim than the start
  // is.
  float nearest = offset.XZ().LengthSquared();
  for (int i = 0; i < count; ++i) {
    if (IsAbove(*m_Mesh, visits[i].Polygon, aim)) {
      place.Position = aim;
      last = i;
      break;
    }
    std::array<std::array<Vector3, 2>, MaxEdges> edges;
    std::array<dtPolyRef, MaxEdges> beyond;
    int edgeCount = 0;
    // Since beyond is passed, Detour returns passages as well as walls. Walls have 0 there, and so
    // do neighbours that the filter excludes.
    query.getPolyWallSegments(visits[i].Polygon, &filter, &edges[0][0].x, beyond.data(), &edgeCount,
                              MaxEdges);
    for (int e = 0; e < edgeCount; ++e) {
      const Vector3 a = ExactCorner(edges[e][0]), b = ExactCorner(edges[e][1]);
      float share = 0;
      if (beyond[e] != 0) {
        const bool isKnown =
            std::any_of(visits.begin(), visits.begin() + count,
                        [&](const Visit& visit) { return visit.Polygon == beyond[e]; });
        // When all 64 visits are used, further neighbours are left out.
        if (isKnown || count == int(visits.size())) continue;
        if (!isNear(dtDistancePtSegSqr2D(&middle.x, &a.x, &b.x, share))) continue;
        visits[count++] = {beyond[e], i};
        continue;
      }
      // Along a wall, the nearest place to the aim is as far as one gets.
      const float missing = dtDistancePtSegSqr2D(&aim.x, &a.x, &b.x, share);
      const Vector3 point = LerpUnclamped(a, b, share);
      // For a step from (0, 0) to (1, 1) and a wall along z = 0.5, the point is (1, 0.5). It is
      // 0.25 from the aim when squared, less than the initial 2, and 0.5 from the middle, within
      // the radius of 0.71.
      if (missing >= nearest || !isNear((point - middle).XZ().LengthSquared())) continue;
      place.Position = point;
      nearest = missing;
      last = i;
    }
  }
  m_Passed.clear();
  for (int i = last; i >= 0; i = visits[i].From) m_Passed.push_back(visits[i].Polygon);
  std::reverse(m_Passed.begin(), m_Passed.end());
  place.Polygon = m_Passed.back();
  // Only x and z were searched, so the height is taken from the polygon last.
  query.getPolyHeight(place.Polygon, &place.Position.x, &place.Position.y);
  return m_Passed;
}

Vector3 NavGround::ExactCorner(const Vector3& corner) const {
  const float* origin = m_Mesh->getParams()->orig;
  const auto snap = [](float place, float start) {
    // With an origin of 0, 7.97 is 31.88 cells, rounds to 32 and becomes 8.
    return start + std::round((place - start) / NavBaker::CellSize) * NavBaker::CellSize;
  };
  return {snap(corner.x, origin[0]), corner.y, snap(corner.z, origin[2])};
}

// Tries both sides in steps of one cell until a way of length 1 ahead is free. The two widths
// together are what the walker sees of the obstacle.
Vector3 NavGround::WayAround(const NavPoint& from, const Vector3& offset, const Vector3& moved,
                             uint32_t areas) {
  const Vector3 ahead = Vector3(offset.x, 0, offset.z).Normalized();
  const Vector3 side(ahead.z, 0, -ahead.x);
  const auto walks = [&](NavPoint& place, const Vector3& way) {
    const Vector3 aim = place.Position + way;
    Slide(place, way, areas);
    return (place.Position - aim).XZ().LengthSquared() < 1e-4f;
  };
  // How far one must step aside for a free way.
  const auto widthTo = [&](const Vector3& way) {
    NavPoint beside = from;
    for (float width = 0; width < NarrowThing;) {
      const Vector3 before = beside.Position;
      Slide(beside, way * NavBaker::CellSize, areas);
      const float gained = Dot(beside.Position - before, way);
      // A wall beside the walker stops the step, so this side counts as closed.
      if (gained < NavBaker::CellSize / 2) break;
      width += gained;
      if (NavPoint place = beside; walks(place, ahead)) return width;
    }
    return NarrowThing;
  };
  const float right = widthTo(side), left = widthTo(-side);
  // A closed side counts as 2.5 and the other is above 0, so both sides must be open. Widths of
  // 0.5 and 0.75 add up to 1.25 and pass.
  if (left + right > NarrowThing) return Vector3::Zero;
  const float slide = Dot(moved, side);
  // For a step of 0.1, a sideways slide above 0.005 decides. Equal widths lead to the left.
  const bool isRight = std::abs(slide) > LeastSlide * offset.Length() ? slide > 0 : right < left;
  return isRight ? side : -side;
}

dtNavMeshQuery& NavGround::Query() {
  Refresh();
  return *m_Query;
}

const dtQueryFilter& NavGround::Filter(uint32_t areas) {
  // Matches the bits set by AreaMarker. Detour's flags have 16 bits, so higher ones are lost.
  m_Filter->setIncludeFlags(static_cast<unsigned short>(areas));
  return *m_Filter;
}

PathSearch& NavGround::Search() {
  Refresh();
  return *m_Search;
}

uint32_t NavGround::Version() {
  Refresh();
  return m_Version;
}

void NavGround::Refresh() {
  // Resets the counter first; without changes, the version and all known polygons stay valid.
  if (std::exchange(m_Changes, 0) == 0) return;
  ++m_Version;
  for (bool isDone = false; !isDone;) {
    // Each call updates one tile.
    if (dtStatusFailed(m_Tiles->update(0, m_Mesh.get(), &isDone))) LogWarning(TooIntricate);
  }
  // Rebuilt tiles get new links from Detour, so the missing ones must be added again.
  if (!AddMissingLinks(*m_Mesh)) LogWarning(TooIntricate);
}

}  // namespace engine
