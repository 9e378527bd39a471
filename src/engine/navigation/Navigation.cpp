#include "engine/navigation/Navigation.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>
#include <climits>

#include "engine/core/Application.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/navigation/NavWorld.h"

namespace engine {
namespace {

// The largest error of the position of a mesh's edge.
constexpr float EdgeError = 0.1f;

std::optional<NavRayHit> CastOneWay(const Vector3& from, const Vector3& to, uint32_t areas) {
  const auto start = Local<NavWorld>().FindNearest(from, NavAgent::Reach, areas);
  if (!start) return std::nullopt;
  NavGround& ground = start->Mesh->Ground();
  const float margin = ground.AgentRadius() + EdgeError;
  const Vector3 way(to.x - start->Position.x, 0, to.z - start->Position.z);
  const Vector3 side = Vector3(way.z, 0, -way.x).Normalized() * margin;
  std::optional<Vector3> blockedAt;
  // The mesh ends at some distance from a wall, but nothing blocks the view in between. A target at
  // a wall must be visible, and so must everything along the wall. The line is therefore tried
  // again with a shift to both sides.
  for (const float shift : {0.0f, 1.0f, -1.0f}) {
    NavPoint eye = *start;
    if (shift != 0) ground.Slide(eye, side * shift, areas);
    const Vector3 aim = to + side * shift;
    dtRaycastHit ray{};
    ground.Query().raycast(eye.Polygon, &eye.Position.x, &aim.x, &ground.Filter(areas), 0, &ray);
    if (ray.t > 1 || (1 - ray.t) * way.Length() <= margin) return std::nullopt;
    if (!blockedAt) blockedAt = LerpUnclamped(eye.Position, aim, ray.t);
  }
  NavRayHit hit;
  hit.Point = *blockedAt;
  // If the mask excludes the ground beyond, it starts here. Otherwise there is no ground.
  const auto beyond = ground.FindNearest(hit.Point, 0.1f, ~areas);
  if (beyond) hit.Area = ground.AreaOf(beyond->Polygon);
  return hit;
}

}  // namespace

std::optional<Vector3> Navigation::NearestPoint(const Vector3& position, float distance,
                                                uint32_t areas) {
  const auto place = Local<NavWorld>().FindNearest(position, distance, areas);
  return place ? std::optional(place->Position) : std::nullopt;
}

std::optional<NavRayHit> Navigation::CastRay(const Vector3& from, const Vector3& to,
                                             uint32_t areas) {
  const std::optional<NavRayHit> hit = CastOneWay(from, to, areas);
  // At a corner, only one of the two directions may be free. Whoever is seen must see back.
  if (hit && NearestPoint(to, EdgeError, areas) && !CastOneWay(to, from, areas))
    return std::nullopt;
  return hit;
}

bool Navigation::FindPath(const Vector3& from, const Vector3& to, uint32_t areas,
                          std::vector<Vector3>& corners) {
  corners.clear();
  const auto start = Local<NavWorld>().FindNearest(from, NavAgent::Reach, areas);
  if (!start) return false;
  NavGround& ground = start->Mesh->Ground();
  const auto end = ground.FindNearest(to, NavAgent::Reach, areas);
  if (!end) return false;
  PathSearch& search = ground.Search();
  search.Start(*start, *end, areas);
  int steps = INT_MAX;
  while (search.Work(steps)) {
  }
  const std::span<const uint32_t> path = search.Finish();
  std::array<Vector3, 256> found;
  int count = 0;
  ground.Query().findStraightPath(&start->Position.x, &search.End().x, path.data(),
                                  int(path.size()), &found[0].x, nullptr, nullptr, &count,
                                  int(found.size()));
  corners.assign(found.begin(), found.begin() + count);
  return count > 0;
}

NavTriangles Navigation::Triangulate() {
  NavTriangles all;
  for (const NavMesh* mesh : Local<NavWorld>().Meshes()) {
    const dtNavMesh& tiles = mesh->Ground().Mesh();
    for (int t = 0; t < tiles.getMaxTiles(); ++t) {
      const dtMeshTile* tile = tiles.getTile(t);
      if (tile->header == nullptr) continue;
      const int first = int(all.Vertices.size());
      for (int v = 0; v < tile->header->vertCount; ++v) {
        const float* vertex = &tile->verts[v * 3];
        all.Vertices.push_back({vertex[0], vertex[1], vertex[2]});
      }
      for (int p = 0; p < tile->header->polyCount; ++p) {
        const dtPoly& polygon = tile->polys[p];
        for (int corner = 2; corner < polygon.vertCount; ++corner) {
          for (const int i : {0, corner - 1, corner}) {
            all.Indices.push_back(first + polygon.verts[i]);
          }
          all.Areas.push_back(NavArea(polygon.getArea()));
        }
      }
    }
  }
  return all;
}

}  // namespace engine
