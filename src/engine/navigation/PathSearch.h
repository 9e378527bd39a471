#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/math/Vector3.h"

class dtNavMesh;

namespace engine {

// A place on a navigation mesh.
struct NavPoint {
  uint32_t Polygon = 0;
  Vector3 Position;
};

// Searches a path between two places on a navigation mesh. The search can be divided over several
// calls.
class PathSearch {
 public:
  static constexpr int MaxPath = 512;  // polygons

  // If maxNodes polygons were not enough, the search returns the best path so far.
  PathSearch(const dtNavMesh& mesh, int maxNodes);
  ~PathSearch();

  void Start(const NavPoint& start, const NavPoint& end, uint32_t areas);
  // Searches for some steps, and subtracts those that it has used. True while there is more to do.
  bool Work(int& steps);
  // The polygons of the path. Empty if not even the start is on the mesh. Valid until the next
  // search.
  std::span<const uint32_t> Finish();
  // The end of the path, which is as close to the destination as possible.
  const Vector3& End() const { return m_End.Position; }

 private:
  struct Detour;
  std::unique_ptr<Detour> m_Detour;
  NavPoint m_End;
};

}  // namespace engine
