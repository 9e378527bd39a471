/*
 * Finds a path of polygons through calls to Start, Work until it returns false, and then Finish.
 * If the straight line is free, Start already stores the path and its count, so Work uses no steps
 * and Finish returns what is stored. Otherwise Work advances Detour's sliced search and Finish
 * extracts its result.
 */
#include "engine/navigation/PathSearch.h"

#include <recastnavigation/DetourNavMeshQuery.h>

#include <array>

namespace engine {

struct PathSearch::Detour {
  dtNavMeshQuery Query;
  dtQueryFilter Filter;  // must exist as long as the query
  std::array<dtPolyRef, MaxPath> Path;
  int Count = 0;  // known without a search
};

PathSearch::PathSearch(const dtNavMesh& mesh, int maxNodes) : m_Detour(std::make_unique<Detour>()) {
  m_Detour->Query.init(&mesh, maxNodes);
}

PathSearch::~PathSearch() = default;

void PathSearch::Start(const NavPoint& start, const NavPoint& end, uint32_t areas) {
  m_End = end;
  Detour& detour = *m_Detour;
  // Detour's flags have 16 bits, so higher bits of the mask are dropped.
  detour.Filter.setIncludeFlags(static_cast<unsigned short>(areas));
  // Tries the straight line first. Most paths are free, and a search only finds polygons and not
  // straight lines.
  dtRaycastHit ray{};
  ray.path = detour.Path.data();
  ray.maxPath = MaxPath;
  const float* from = &start.Position.x;
  const float* to = &end.Position.x;
  const dtStatus status = detour.Query.raycast(start.Polygon, from, to, &detour.Filter, 0, &ray);
  // Detour sets t above 1 if the ray met no wall. It ignores height, so the last polygon is
  // compared too: the ray may have ended below or above the destination.
  const bool isFree = dtStatusSucceed(status) && ray.t > 1 && ray.pathCount > 0 &&
                      detour.Path[ray.pathCount - 1] == end.Polygon;
  detour.Count = isFree ? ray.pathCount : 0;
  if (isFree) return;
  detour.Query.initSlicedFindPath(start.Polygon, end.Polygon, from, to, &detour.Filter);
}

bool PathSearch::Work(int& steps) {
  if (m_Detour->Count > 0) return false;
  int taken = 0;
  const dtStatus status = m_Detour->Query.updateSlicedFindPath(steps, &taken);
  steps -= taken;
  return dtStatusInProgress(status);
}

std::span<const uint32_t> PathSearch::Finish() {
  int count = m_Detour->Count;
  if (count == 0) {
    m_Detour->Query.finalizeSlicedFindPath(m_Detour->Path.data(), &count, MaxPath);
  }
  const std::span path(m_Detour->Path.data(), std::size_t(count));
  if (!path.empty() && path.back() != m_End.Polygon) {
    // Copied, because the call overwrites m_End.Position while it needs the wanted position as
    // input.
    const Vector3 wanted = m_End.Position;
    m_Detour->Query.closestPointOnPoly(path.back(), &wanted.x, &m_End.Position.x, nullptr);
  }
  return path;
}

}  // namespace engine
