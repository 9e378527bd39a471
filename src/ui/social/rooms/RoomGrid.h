#pragma once

#include <cmath>
#include <vector>

#include "engine/core/Object.h"
#include "engine/ui/GridLayout.h"

namespace ui {

// Copies the template until the grid has `count` cells, and hides any others.
template <class Cell>
void ProvideCells(std::vector<engine::Ref<Cell>>& cells, int count,
                  const engine::Ref<engine::Object>& cellTemplate, const engine::GridLayout& grid) {
  while (std::ssize(cells) < count) {
    const auto copy = engine::Object::Copy(cellTemplate, &grid.GetObject());
    copy->SetName(cellTemplate->Name() + std::to_string(cells.size() + 1));
    cells.push_back(copy->template GetComponent<Cell>());
  }
  for (int i = 0; const auto& cell : cells) cell->GetObject().SetActive(i++ < count);
}

// The height of `count` cells and half a row below them.
inline float HeightOfCells(const engine::GridLayout& grid, int count) {
  return (std::ceil(float(count) / float(grid.Columns)) + 0.5F) *
         (grid.CellSize.y + grid.Spacing.y);
}

}  // namespace ui
