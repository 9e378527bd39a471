#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/navigation/NavGeometry.h"
#include "engine/navigation/PathSearch.h"

class dtNavMesh;
class dtNavMeshQuery;
class dtQueryFilter;
class dtTileCache;
struct dtTileCacheMeshProcess;

namespace engine {

// One baked navigation mesh, with the obstacles that stand on it now.
class NavGround {
 public:
  explicit NavGround(const NavGeometry& geometry);
  ~NavGround();
  NavGround(const NavGround&) = delete;

  // A turned box in which nobody walks until it is taken away, by the numbers returned.
  std::vector<uint32_t> AddObstacle(const Vector3& center, Vector3 size, float yawDegrees);
  void RemoveObstacle(const std::vector<uint32_t>& numbers);

  // The nearest place within a distance.
  std::optional<NavPoint> FindNearest(const Vector3& position, float distance, uint32_t areas);
  NavArea AreaOf(uint32_t polygon);
  // Where one gets from a place, along what is in the way.
  NavPoint Slide(const NavPoint& from, const Vector3& offset, uint32_t areas);
  // How far agents keep from walls.
  float AgentRadius() const { return m_AgentRadius; }

  // For what Detour answers itself; obstacles that have come or gone are seen to first.
  dtNavMeshQuery& Query();
  // Good until the next call.
  const dtQueryFilter& Filter(uint32_t areas);
  const dtNavMesh& Mesh() const { return *m_Mesh; }
  // For paths that are wanted at once.
  PathSearch& Search();
  // Differs after obstacles have changed the mesh: polygons that one knew may be gone.
  uint32_t Version();

 private:
  template <class T>
  using Owned = std::unique_ptr<T, void (*)(T*)>;
  template <class Request>
  void Change(Request request);
  void Refresh();

  float m_AgentRadius;
  std::vector<std::vector<uint8_t>> m_Layers;
  std::unique_ptr<dtTileCacheMeshProcess> m_MeshProcess;
  Owned<dtTileCache> m_Tiles;
  Owned<dtNavMesh> m_Mesh;
  Owned<dtNavMeshQuery> m_Query;
  std::unique_ptr<dtQueryFilter> m_Filter;
  std::optional<PathSearch> m_Search;
  uint32_t m_Version = 0;
  int m_Changes = 0;  // Counts obstacle changes that the mesh does not show yet.
};

}  // namespace engine
