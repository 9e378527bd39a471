#pragma once

#include <cstdint>
#include <vector>

#include "engine/navigation/NavGeometry.h"

struct dtTileCacheCompressor;

namespace engine {

// Measures floors and blocks on a grid, and packs that into tiles from which navigation meshes are
// built, and built again when obstacles come and go.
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

  // Floors above one another lie in layers of their own; a tile without floors has none.
  std::vector<std::vector<uint8_t>> BakeTile(int column, int row) const;

  static dtTileCacheCompressor& Compressor();

 private:
  const NavGeometry& m_Geometry;
  Vector3 m_Origin;
  int m_Columns = 0;
  int m_Rows = 0;
};

}  // namespace engine
