/*
 * Cuts the map into equal square cells and records each placement twice: in the cell's id list,
 * and in a table per kind that points from the id to its cell. Register creates a table entry
 * without a cell, and Place then fills it or moves it. The table pointers lead into m_Cells, so
 * they hold only until the next Build or Clear.
 */
#include "battle/world/grid/CellGrid.h"

#include <string>

#include "engine/core/Log.h"

namespace battle {

void CellGrid::Build(int32_t size, int32_t cellSize) {
  // These pointers would dangle once the cells are cleared.
  for (CellTable& table : m_Tables) {
    for (auto& [id, cell] : table) cell = nullptr;
  }
  m_Cells.clear();
  m_gridAmount = 0;
  if (cellSize <= 0 || cellSize > size) {
    engine::LogError("A map of " + std::to_string(size) + " m cannot be cut into cells of " +
                     std::to_string(cellSize) + " m");
    return;
  }

  m_CellSize = cellSize;
  // The division rounds down: 100 m in cells of 30 m gives 3 per side, and IndexOf puts the last
  // 10 m into the border cells.
  m_gridAmount = size / cellSize;
  m_Cells.resize(std::size_t(m_gridAmount * m_gridAmount));
  int32_t id = 0;
  for (VornMapCell& cell : m_Cells) {
    // Numbers run column by column, as CellAt expects: with 3 per side, UID 5 is column 1, row 2.
    cell.UID = id++;
    cell.Column = cell.UID / m_gridAmount;
    cell.Row = cell.UID % m_gridAmount;
    cell.CenterPosition = {(float(cell.Column) + 0.5F) * float(cellSize),
                           (float(cell.Row) + 0.5F) * float(cellSize)};
  }
}

void CellGrid::Clear() {
  *this = CellGrid();
}

VornMapCell* CellGrid::CellAt(float x, float z) {
  if (!IsBuilt()) return nullptr;
  return &m_Cells[std::size_t(IndexOf(x) * m_gridAmount + IndexOf(z))];
}

VornMapCell* CellGrid::CellOf(GridKind kind, int32_t id) {
  const auto found = Table(kind).find(id);
  return found == Table(kind).end() ? nullptr : found->second;
}

bool CellGrid::Register(GridKind kind, int32_t id) {
  return Table(kind).try_emplace(id, nullptr).second;
}

bool CellGrid::Remove(GridKind kind, int32_t id) {
  if (VornMapCell* cell = CellOf(kind, id)) std::erase(cell->Ids(kind), id);
  return Table(kind).erase(id) != 0;
}

bool CellGrid::Place(GridKind kind, int32_t id, float x, float z) {
  const auto found = Table(kind).find(id);
  VornMapCell* cell = CellAt(x, z);
  if (found == Table(kind).end() || cell == nullptr) return false;
  if (found->second == cell) return true;

  if (found->second != nullptr) std::erase(found->second->Ids(kind), id);
  cell->Ids(kind).push_back(id);
  found->second = cell;
  return true;
}

int32_t CellGrid::IndexOf(float coordinate) const {
  // Limited before the conversion, which is undefined for huge values and for NaN.
  if (!(coordinate > 0) || m_gridAmount == 0) return 0;
  // The start of the last cell is the cap: with 3 cells of 30 m it is 60, so 75 becomes 60 and
  // gives index 2.
  const float last = float((m_gridAmount - 1) * m_CellSize);
  return int32_t(std::min(coordinate, last)) / m_CellSize;
}

}  // namespace battle
