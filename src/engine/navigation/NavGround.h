#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/navigation/NavGeometry.h"
#include "engine/navigation/PathSearch.h"

class dtNavMesh;
class dtNavMeshQuery;
class dtQueryFilter;
class dtTileCache;
struct dtTileCacheMeshProcess;

namespace engine {

// A baked navigation mesh with its present obstacles.
class NavGround {
 public:
  explicit NavGround(const NavGeometry& geometry);
  ~NavGround();
  NavGround(const NavGround&) = delete;

  // Blocks a rotated box. The returned numbers are needed to remove it again.
  std::vector<uint32_t> AddObstacle(const Vector3& center, Vector3 size, float yawDegrees);
  void RemoveObstacle(const std::vector<uint32_t>& numbers);

  // The nearest place on the mesh within this distance.
  std::optional<NavPoint> FindNearest(const Vector3& position, float distance, uint32_t areas);
  NavArea AreaOf(uint32_t polygon);
  // Moves a place by an offset, along obstacles instead of through them, and never farther than
  // asked. Returns the polygons on the way, from the first to the last. Valid until the next call.
  std::span<const uint32_t> Slide(NavPoint& place, const Vector3& offset, uint32_t areas);
  // The way past something narrow that stops a movement, such as a lamp post: to the side to which
  // the walker has slid, or else to the nearer one. Zero if a wall stops it.
  Vector3 WayAround(const NavPoint& from, const Vector3& offset, const Vector3& moved,
                    uint32_t areas);
  // Detour knows the ends of a passage between two tiles only to 4 cm. In truth, every corner of
  // the mesh lies on the grid from which it was built.
  Vector3 ExactCorner(const Vector3& corner) const;
  // How far agents keep from walls.
  float AgentRadius() const { return m_AgentRadius; }

  // Direct access to Detour's queries. Pending changes of obstacles are applied first.
  dtNavMeshQuery& Query();
  // Valid until the next call.
  const dtQueryFilter& Filter(uint32_t areas);
  const dtNavMesh& Mesh() const { return *m_Mesh; }
  // The search object for paths that are needed at once.
  PathSearch& Search();
  // Changes when obstacles have changed the mesh. Known polygons may then be invalid.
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
  std::vector<uint32_t> m_Passed;  // by the last call of Slide
  uint32_t m_Version = 0;
  int m_Changes = 0;  // obstacle changes that the mesh does not contain yet
};

}  // namespace engine
