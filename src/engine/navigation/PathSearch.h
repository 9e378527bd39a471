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

// Searches the way from one place of a navigation mesh to another, as far as it is told at a time.
class PathSearch {
 public:
  static constexpr int MaxPath = 512;  // polygons

  // It looks at no more polygons than maxNodes, and then takes the best way so far.
  PathSearch(const dtNavMesh& mesh, int maxNodes);
  ~PathSearch();

  void Start(const NavPoint& start, const NavPoint& end, uint32_t areas);
  // Takes what it needs of the steps; true while there is more to do.
  bool Work(int& steps);
  // The polygons of the way; none if there is not even a beginning. Good until the next search.
  std::span<const uint32_t> Finish();
  // Where the way ends: as near to the place asked for as one can get.
  const Vector3& End() const { return m_End.Position; }

 private:
  struct Detour;
  std::unique_ptr<Detour> m_Detour;
  NavPoint m_End;
};

}  // namespace engine
