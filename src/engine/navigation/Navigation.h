#pragma once

#include <optional>
#include <vector>

#include "engine/math/Vector3.h"
#include "engine/navigation/NavArea.h"

namespace engine {

struct NavRayHit {
  Vector3 Point;
  NavArea Area = NavArea::NotWalkable;  // what blocks the way there
};

struct NavTriangles {
  std::vector<Vector3> Vertices;
  std::vector<int> Indices;
  std::vector<NavArea> Areas;  // one for each triangle
};

// Asks the navigation meshes that are switched on. Masks say over which areas one may go; see
// NavAreaMask.
class Navigation {
 public:
  static std::optional<Vector3> NearestPoint(const Vector3& position, float distance,
                                             uint32_t areas = AllNavAreas);
  // Straight over the mesh, seen from above; none where nothing blocks the way, or where there is
  // no mesh at its start.
  static std::optional<NavRayHit> CastRay(const Vector3& from, const Vector3& to,
                                          uint32_t areas = AllNavAreas);
  // The corners of the shortest way, both ends included. It ends as near as one can get; false if
  // one of the ends is away from the mesh.
  static bool FindPath(const Vector3& from, const Vector3& to, uint32_t areas,
                       std::vector<Vector3>& corners);
  // All meshes, to look at.
  static NavTriangles Triangulate();
};

}  // namespace engine
