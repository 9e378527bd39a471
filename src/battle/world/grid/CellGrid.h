#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "battle/world/grid/VornMapCell.h"

namespace battle {

// A square grid of cells over the map. It knows in which cell each registered thing is. Points
// outside the map belong to the cells at its border.
class CellGrid {
 public:
  // Both sizes are in metres. Registered things stay registered, but have no cell until they are
  // placed again.
  void Build(int32_t size, int32_t cellSize);
  // Drops the cells and all registrations.
  void Clear();
  bool IsBuilt() const { return !m_Cells.empty(); }

  // None before Build.
  VornMapCell* CellAt(float x, float z);
  VornMapCell& CellById(int32_t id) { return m_Cells.at(std::size_t(id)); }
  // None until the thing was placed.
  VornMapCell* CellOf(GridKind kind, int32_t id);

  // These return false if nothing changed.
  bool Register(GridKind kind, int32_t id);
  bool Remove(GridKind kind, int32_t id);
  // False if the thing is not registered, or before Build.
  bool Place(GridKind kind, int32_t id, float x, float z);

  // These visit the cells column by column.
  template <class Visit>
  void ForCellsInCircle(float x, float z, float radius, Visit visit);
  template <class Visit>
  void ForCellsInSquare(float x, float z, float halfSize, Visit visit) {
    ForCells(IndexOf(x - halfSize), IndexOf(x + halfSize), IndexOf(z - halfSize),
             IndexOf(z + halfSize), visit);
  }
  // The cell and its up to eight neighbours.
  template <class Visit>
  void ForCellsAround(const VornMapCell& cell, Visit visit) {
    ForCells(cell.Column - 1, cell.Column + 1, cell.Row - 1, cell.Row + 1, visit);
  }

 private:
  using CellTable = std::unordered_map<int32_t, VornMapCell*>;

  template <class Visit>
  void ForCells(int32_t firstColumn, int32_t lastColumn, int32_t firstRow, int32_t lastRow,
                Visit visit);
  // The column or row of a coordinate.
  int32_t IndexOf(float coordinate) const;
  CellTable& Table(GridKind kind) { return m_Tables[std::size_t(kind)]; }

  int32_t m_CellSize = 1;
  int32_t m_gridAmount = 0;
  std::vector<VornMapCell> m_Cells;
  std::array<CellTable, GridKindCount> m_Tables;
};

template <class Visit>
void CellGrid::ForCells(int32_t firstColumn, int32_t lastColumn, int32_t firstRow, int32_t lastRow,
                        Visit visit) {
  lastColumn = std::min(lastColumn, m_gridAmount - 1);
  lastRow = std::min(lastRow, m_gridAmount - 1);
  for (int32_t column = std::max(firstColumn, 0); column <= lastColumn; ++column) {
    for (int32_t row = std::max(firstRow, 0); row <= lastRow; ++row) {
      visit(m_Cells[std::size_t(column * m_gridAmount + row)]);
    }
  }
}

template <class Visit>
void CellGrid::ForCellsInCircle(float x, float z, float radius, Visit visit) {
  const float half = float(m_CellSize / 2);
  // The margin keeps a cell whose edge the circle just touches.
  ForCellsInSquare(x, z, radius + 0.01F, [&](VornMapCell& cell) {
    const float dx = std::max(0.0F, std::fabs(x - cell.CenterPosition.x) - half);
    const float dz = std::max(0.0F, std::fabs(z - cell.CenterPosition.y) - half);
    if (dx * dx + dz * dz <= radius * radius) visit(cell);
  });
}

}  // namespace battle
