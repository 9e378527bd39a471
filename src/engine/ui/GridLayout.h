#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine {

// Arranges elements of equal size in rows, starting at the top.
class GridLayout : public LayoutGroup {
 public:
  Vector2 CellSize{100, 100};
  Vector2 Spacing;
  int Columns = 0;  // 0: as many as fit

  LayoutSize Measure(const std::vector<UiNode>& nodes, int self, int axis) const override;
  void Place(std::vector<UiNode>& nodes, int self, int axis) const override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(LayoutGroup), CellSize, Spacing, Columns)

 private:
  int CountColumns(float width, int children) const;
  float Extent(int cells, int axis) const;
};

}  // namespace engine
