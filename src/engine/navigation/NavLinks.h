#pragma once

class dtNavMesh;

namespace engine {

// Detour links an edge at the border of a tile with at most four polygons beyond it, but each of
// them with the edge. This adds the missing links back, so that every border can be crossed in both
// directions. False if there was no room for some of them.
bool AddMissingLinks(const dtNavMesh& mesh);

}  // namespace engine
