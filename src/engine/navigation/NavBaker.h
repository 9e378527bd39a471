#pragma once

#include <cstdint>
#include <vector>

#include "engine/navigation/NavGeometry.h"

struct dtTileCacheCompressor;

namespace engine {

// Samples floors and blocks on a grid and stores the result as tiles. Navigation meshes are built
// from the tiles, and built again when obstacles change.
class NavBaker {
 public:
  static constexpr float CellSize = 0.25f;
  static constexpr float CellHeight = 0.1f;
  static constexpr int TileCells = 64;
  static constexpr float TileSize = TileCells * CellSize;
  static constexpr float AgentHeight = 2.0f;
  static constexpr float StepHeight = 0.4f;

  explicit NavBaker(const NavGeometry& geometry);

  // The lowest corner of the first tile.
  const Vector3& Origin() const { return m_Origin; }
  int Columns() const { return m_Columns; }
  int Rows() const { return m_Rows; }

  // Floors above each other are in separate layers. The result is empty for a tile without floors.
  std::vector<std::vector<uint8_t>> BakeTile(int column, int row) const;

  static dtTileCacheCompressor& Compressor();

 private:
  const NavGeometry& m_Geometry;
  Vector3 m_Origin;
  int m_Columns = 0;
  int m_Rows = 0;
};

}  // namespace engine
