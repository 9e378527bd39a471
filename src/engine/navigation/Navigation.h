#pragma once

#include <optional>
#include <vector>

#include "engine/math/Vector3.h"
#include "engine/navigation/NavArea.h"

namespace engine {

struct NavRayHit {
  Vector3 Point;
  NavArea Area = NavArea::NotWalkable;  // area of the obstacle
};

struct NavTriangles {
  std::vector<Vector3> Vertices;
  std::vector<int> Indices;
  std::vector<NavArea> Areas;  // one for each triangle
};

// Queries on all enabled navigation meshes. A mask lists the areas that may be crossed; see
// NavAreaMask.
class Navigation {
 public:
  static std::optional<Vector3> NearestPoint(const Vector3& position, float distance,
                                             uint32_t areas = AllNavAreas);
  // Follows a straight line over the mesh, seen from above. None if nothing blocks it, or if there
  // is no mesh at its start.
  static std::optional<NavRayHit> CastRay(const Vector3& from, const Vector3& to,
                                          uint32_t areas = AllNavAreas);
  // Finds the corners of the shortest path, including both ends. If the destination cannot be
  // reached, the path ends as close to it as possible. False if one of the ends is away from the
  // mesh.
  static bool FindPath(const Vector3& from, const Vector3& to, uint32_t areas,
                       std::vector<Vector3>& corners);
  // The triangles of all meshes, to display them.
  static NavTriangles Triangulate();
};

}  // namespace engine
