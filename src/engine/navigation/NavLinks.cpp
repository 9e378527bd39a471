/*
 * Gives links between tiles their counterpart where it is missing, so that a border can be crossed
 * both ways. AddMissingLinks visits the links of all polygons, and LinkBack adds the reverse one
 * from the free list of the other tile. The mesh is changed in place, after its tiles are built.
 */
#include "engine/navigation/NavLinks.h"

#include <recastnavigation/DetourNavMesh.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <utility>

#include "engine/math/Mathf.h"

namespace engine {
namespace {

// Where a polygon's edge starts and ends along the border of its tile.
std::array<float, 2> EndsOf(const dtMeshTile& tile, const dtPoly& polygon, int edge, int side) {
  // Sides 0 and 4 face along x, so their border runs along z; the others used here run along x.
  const int axis = side % 4 == 0 ? 2 : 0;
  return {tile.verts[polygon.verts[edge] * 3 + axis],
          tile.verts[polygon.verts[(edge + 1) % polygon.vertCount] * 3 + axis]};
}

// Makes sure that a link across a border also exists in the other direction. False if there is no
// room for it.
bool LinkBack(const dtNavMesh& mesh, const dtMeshTile& tile, const dtPoly& polygon, dtPolyRef own,
              const dtLink& link) {
  const dtMeshTile* otherTile = nullptr;
  const dtPoly* otherPolygon = nullptr;
  mesh.getTileAndPolyByRefUnsafe(link.ref, &otherTile, &otherPolygon);
  for (unsigned l = otherPolygon->firstLink; l != DT_NULL_LINK; l = otherTile->links[l].next) {
    if (otherTile->links[l].ref == own) return true;
  }
  if (otherTile->linksFreeList == DT_NULL_LINK) return false;
  auto& beyond = const_cast<dtMeshTile&>(*otherTile);
  auto& neighbour = const_cast<dtPoly&>(*otherPolygon);
  // The neighbour sees the border from the opposite side: 0 becomes 4 and 6 becomes 2.
  const int side = (link.side + 4) % 8;
  const auto [start, end] = EndsOf(tile, polygon, link.edge, link.side);
  for (int i = 0; i < neighbour.vertCount; ++i) {
    if (neighbour.neis[i] != (DT_EXT_LINK | side)) continue;
    // Links count the part of the edge that they cover in steps of 1/255.
    const auto [first, last] = EndsOf(beyond, neighbour, i, side);
    const auto shareOf = [&](int step) {
      const float place = LerpUnclamped(start, end, float(step) / 255);
      return uint8_t(std::lround(InverseLerp(first, last, place) * 255));
    };
    // Neighbouring edges run in opposite directions, which swaps the ends. A link over all of 0 to
    // 8 covers shares 255 and 128 of an edge from 16 to 0, stored as 128 to 255.
    const auto [low, high] = std::minmax({shareOf(link.bmin), shareOf(link.bmax)});
    if (low == high) continue;
    dtLink& added = beyond.links[beyond.linksFreeList];
    const unsigned next = std::exchange(neighbour.firstLink, beyond.linksFreeList);
    // The next free link must be read before the entry is overwritten.
    beyond.linksFreeList = added.next;
    added = {own, next, uint8_t(i), uint8_t(side), low, high};
    break;
  }
  return true;
}

}  // namespace

bool AddMissingLinks(const dtNavMesh& mesh) {
  bool isComplete = true;
  for (int t = 0; t < mesh.getMaxTiles(); ++t) {
    const dtMeshTile* tile = mesh.getTile(t);
    for (int p = 0; tile->header != nullptr && p < tile->header->polyCount; ++p) {
      const dtPolyRef own = mesh.getPolyRefBase(tile) | dtPolyRef(p);
      for (unsigned l = tile->polys[p].firstLink; l != DT_NULL_LINK; l = tile->links[l].next) {
        const dtLink link = tile->links[l];
        // Side 0xff marks links within a tile. After a failure the loop goes on, so other tiles
        // still get their links.
        if (link.side != 0xff) isComplete &= LinkBack(mesh, *tile, tile->polys[p], own, link);
      }
    }
  }
  return isComplete;
}

}  // namespace engine
