/*
 * Shows a long list of slots with just enough cells for the visible rows. Show stores the order,
 * and PlaceCells, which also runs in each late update, works out which positions are in sight,
 * takes back the other cells and places the missing ones. A slot identifies a cell, while a
 * position says where it stands; m_Order and m_Places translate between the two. Cells out of
 * sight wait in m_Spare for reuse.
 */
#include "ui/widgets/items/ItemGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/VornScrollRect.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {

using engine::RectOf;
using engine::Vector2;

REGISTER_CLASS(ItemGrid, "Zarn.Vorn.Widget.ItemGrid");

void ItemGrid::Show(std::vector<int> slots, int listedCount) {
  const int slotCount = slots.empty() ? 0 : *std::ranges::max_element(slots) + 1;
  // Must precede the resize, which would drop these cells without making them spare.
  for (int slot = slotCount; slot < std::ssize(m_Cells); ++slot) ReturnCell(slot);
  m_Cells.resize(std::size_t(slotCount));
  m_Order = std::move(slots);
  m_ListedCount = listedCount;
  m_Places.assign(std::size_t(slotCount), -1);
  // For slots {4, 1}, m_Places becomes {-1, 1, -1, -1, 0}. Slots must not be negative or repeated.
  for (int place = 0; place < std::ssize(m_Order); ++place) m_Places[m_Order[place]] = place;
  // Columns() is at least 1, so 0 makes PlaceCells treat the layout as new and refill every
  // visible cell.
  m_Columns = 0;
  PlaceCells();
}

bool ItemGrid::IsListed(int slot) const {
  return slot >= 0 && slot < std::ssize(m_Places) && m_Places[slot] >= 0 &&
         m_Places[slot] < m_ListedCount;
}

void ItemGrid::Refresh(int slot) {
  if (slot < 0 || slot >= std::ssize(m_Cells) || !m_Cells[slot]) return;
  OnFill(*m_Cells[slot], slot);
  m_Cells[slot]->SetSelected(slot == m_Selected);
}

void ItemGrid::ScrollToTop() {
  const auto scroller = GetObject().GetComponent<engine::ScrollRect>();
  scroller->StopMovement();
  scroller->Content->SetAnchoredPosition({scroller->Content->AnchoredPosition().x, 0});
  PlaceCells();
}

void ItemGrid::SetSelected(int slot) {
  // Kept for cells that are not visible yet; Refresh marks them when they appear.
  m_Selected = slot;
  for (int i = 0; i < std::ssize(m_Cells); ++i) {
    if (m_Cells[i]) m_Cells[i]->SetSelected(i == slot);
  }
}

int ItemGrid::Columns() const {
  // The extra spacing makes up for the last cell, which has no gap after it. A width of 380 gives
  // 380 - 12 + 8 = 376, and 376 / 92 makes 4 columns.
  const float room = RectOf(GetObject()).Width() - 2 * Padding.x + Spacing.x;
  return std::max(1, int(room / (CellSize.x + Spacing.x)));
}

ItemGrid::Range ItemGrid::InSight() const {
  const auto content = GetObject().GetComponent<engine::ScrollRect>()->Content;
  const float pitch = CellSize.y + Spacing.y;
  // One row more, because a scrolled view can cut a row at both ends. A height of 300 with a pitch
  // of 92 gives 4 + 1 rows.
  const int rows = int(std::ceil(RectOf(GetObject()).Height() / pitch)) + 1;
  const int first = std::max(0, int((content->AnchoredPosition().y - Padding.y) / pitch));
  const int count = int(m_Order.size());
  return {std::min(first * m_Columns, count), std::min((first + rows) * m_Columns, count)};
}

void ItemGrid::PlaceCells() {
  const int columns = Columns();
  // Must be updated before InSight, which multiplies rows by m_Columns.
  const bool isNew = std::exchange(m_Columns, columns) != columns;
  if (isNew) {
    const int rows = int(m_Order.size() + m_Columns - 1) / m_Columns;
    GetObject().GetComponent<engine::ScrollRect>()->Content->SetHeight(
        2 * Padding.y + float(rows) * (CellSize.y + Spacing.y) - Spacing.y);
  }
  const Range before = std::exchange(m_InSight, InSight());
  if (!isNew && before == m_InSight) return;
  // Taking cells back first lets the loop below reuse them instead of copying the template. Slots
  // without a position have -1 and are returned too.
  for (int slot = 0; slot < std::ssize(m_Cells); ++slot) {
    if (m_Places[slot] < m_InSight.first || m_Places[slot] >= m_InSight.second) ReturnCell(slot);
  }
  for (int place = m_InSight.first; place < m_InSight.second; ++place) {
    if (isNew || !m_Cells[m_Order[place]]) PlaceCell(place);
  }
}

void ItemGrid::PlaceCell(int place) {
  const int slot = m_Order[place];
  engine::RectTransform& rect = RectOf(TakeCell(slot).GetObject());
  const Vector2 pitch = CellSize + Spacing;
  // Centres the columns: a width of 380 with 4 columns leaves 10 on the left.
  const float left = (RectOf(GetObject()).Width() - float(m_Columns) * pitch.x + Spacing.x) / 2;
  rect.SetAnchors({0, 1}, {0, 1});
  rect.SetPivot({0.5F, 0.5F});
  rect.SetSizeDelta(CellSize);
  rect.SetAnchoredPosition({left + float(place % m_Columns) * pitch.x + CellSize.x / 2,
                            -Padding.y - float(place / m_Columns) * pitch.y - CellSize.y / 2});
  Refresh(slot);
}

BridgeUI& ItemGrid::TakeCell(int slot) {
  engine::Ref<BridgeUI>& cell = m_Cells[slot];
  if (cell) return *cell;
  if (m_Spare.empty()) {
    const auto content = GetObject().GetComponent<engine::ScrollRect>()->Content;
    cell = engine::Object::Copy(CellTemplate, &content->GetObject())->GetComponent<BridgeUI>();
  } else {
    cell = m_Spare.back();
    m_Spare.pop_back();
    cell->GetObject().SetActive(true);
  }
  // Also switches dragging off, so a reused cell keeps nothing of its last slot here. OnFill runs
  // later and can switch it on.
  cell->Button->Setup(slot);
  GetObject().GetComponent<VornScrollRect>()->AddItem(&RectOf(cell->GetObject()));
  return *cell;
}

void ItemGrid::ReturnCell(int slot) {
  const auto cell = std::exchange(m_Cells[slot], nullptr);
  if (!cell) return;
  GetObject().GetComponent<VornScrollRect>()->Remove(&RectOf(cell->GetObject()));
  cell->ClearGridItem();
  cell->GetObject().SetActive(false);
  m_Spare.push_back(cell);
}

}  // namespace ui
