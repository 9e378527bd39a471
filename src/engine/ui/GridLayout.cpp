/*
 * Works out a grid of equal cells, one axis at a time. Measure reports the size the grid needs,
 * and Place sets the children row by row. For the vertical axis, both derive the number of columns
 * from the node's own width, so the horizontal size must be settled before axis 1 is handled.
 */
#include "engine/ui/GridLayout.h"

#include <cmath>

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(GridLayout, "Engine.GridLayout");

namespace {

constexpr float Along(Vector2 v, int axis) {
  return axis == 0 ? v.x : v.y;
}

}  // namespace

// The last column has no spacing after it, so one spacing is added to the width. Cells of 100 with
// spacing 10 in a width of 320 give 330.01 / 110, which is 3 columns. The 0.01 keeps a rounding
// error from making that 2. The result is at least 1, because callers divide by it.
int GridLayout::CountColumns(float width, int children) const {
  if (Columns > 0) return Columns;
  const float step = std::max(CellSize.x + Spacing.x, 1.0f);
  const float fitting = (width - PaddingAlong(0) + Spacing.x + 0.01f) / step;
  return int(Clamp(fitting, 1.0f, float(std::max(children, 1))));
}

float GridLayout::Extent(int cells, int axis) const {
  if (cells == 0) return 0;
  return float(cells) * Along(CellSize, axis) + float(cells - 1) * Along(Spacing, axis);
}

LayoutSize GridLayout::Measure(const std::vector<UiNode>& nodes, int self, int axis) const {
  int count = 0;
  ForEachChild(nodes, self, [&](int) { ++count; });
  // Without a fixed number of columns, a grid that determines its own size is roughly square.
  const int columns =
      axis == 0 ? (Columns > 0 ? std::min(Columns, count) : int(std::ceil(std::sqrt(float(count)))))
                : CountColumns(SizeOf(nodes[std::size_t(self)], 0), count);
  // Rounds up: 7 children in 3 columns take (7 + 2) / 3 = 3 rows.
  const int cells = axis == 0 ? columns : (count + columns - 1) / columns;
  const float size = Extent(cells, axis) + PaddingAlong(axis);
  return {size, size, 0};
}

void GridLayout::Place(std::vector<UiNode>& nodes, int self, int axis) const {
  int count = 0;
  ForEachChild(nodes, self, [&](int) { ++count; });
  const UiNode& node = nodes[std::size_t(self)];
  const int columns = CountColumns(SizeOf(node, 0), count);
  // A single row that is not full is aligned by the cells it really has.
  const int cells = axis == 0 ? std::min(columns, count) : (count + columns - 1) / columns;
  const float rest = SizeOf(node, axis) - PaddingAlong(axis) - Extent(cells, axis);
  const float start = PaddingBefore(axis) + rest * Align(axis);
  int place = 0;
  ForEachChild(nodes, self, [&](int i) {
    const int cell = axis == 0 ? place % columns : place / columns;
    const float size = Along(CellSize, axis);
    PlaceChild(nodes[std::size_t(i)], axis, start + float(cell) * (size + Along(Spacing, axis)),
               size);
    ++place;
  });
}

void GridLayout::AddLook(Look& look) const {
  LayoutGroup::AddLook(look);
  look.Add(CellSize).Add(Spacing).Add(Columns);
}

}  // namespace engine
