/*
 * Shows a long list with few row objects by giving each entry the slot at its index modulo the
 * number of slots. SetRows stores the length and the fill function, sizes the content and
 * refreshes. PlaceRows, which also runs in every late update, finds the first entry in sight and
 * passes a run of indices to Place. Place fills a row only if the index of its slot has changed,
 * which is why Refresh resets the indices.
 */
#include "ui/widgets/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/reflect/Describe.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollRect.h"

namespace ui {

using engine::RectOf;
using engine::RectTransform;

REGISTER_CLASS(RecyclingList, "Zarn.Vorn.Widget.RecyclingList");

void RecyclingList::Refresh() {
  for (Slot& slot : m_Slots) slot.Index = -1;
  PlaceRows();
}

void RecyclingList::ScrollToTop() {
  Scroller().StopMovement();
  Scroller().Content->SetAnchoredPosition({0, 0});
  PlaceRows();
}

void RecyclingList::SetRows(int count, std::function<void(engine::Object&, int)> fill) {
  if (count < m_Count) {
    m_CountAtLastEnd = 0;
    engine::Pointers::Current().Renew(GetObject());  // the next rows move up
  }
  m_Count = count;
  m_Fill = std::move(fill);
  m_Columns = Columns();
  const int rows = (count + m_Columns - 1) / m_Columns;
  RectTransform& content = *Scroller().Content;
  // The last row has no spacing after it: 3 rows of height 40 with spacing and padding 8 give 16 +
  // 144 - 8 = 152.
  content.SetHeight(2 * Padding + float(rows) * (RowSize().y + Spacing) - Spacing);
  const float lowest = std::max(0.0F, content.Height() - RectOf(GetObject()).Height());
  if (content.AnchoredPosition().y > lowest) content.SetAnchoredPosition({0, lowest});
  Refresh();
}

engine::ScrollRect& RecyclingList::Scroller() const {
  return *GetObject().GetComponent<engine::ScrollRect>();
}

engine::Vector2 RecyclingList::RowSize() const {
  const engine::Vector2 size = RectOf(*RowTemplate).SizeDelta();
  return {std::max(size.x, 1.0F), std::max(size.y, 1.0F)};
}

int RecyclingList::Columns() const {
  // One spacing is added because n columns have only n - 1 gaps. A width of 320 with padding and
  // spacing 8 gives 312, which holds 4 columns of width 70.
  const float room = RectOf(GetObject()).Width() - 2 * Padding + Spacing;
  return IsGrid ? std::max(1, int(room / (RowSize().x + Spacing))) : 1;
}

void RecyclingList::PlaceRows() {
  // The number of columns changes with the size of the window.
  if (m_Count > 0 && m_Columns != Columns()) return SetRows(m_Count, m_Fill);
  const float pitch = RowSize().y + Spacing;
  // One row more than fits, because a scrolled list can show parts of rows at both ends.
  const int inSight = m_Columns * (int(std::ceil(RectOf(GetObject()).Height() / pitch)) + 1);
  if (inSight > std::ssize(m_Slots)) m_Slots.resize(std::size_t(inSight));
  const int slots = int(m_Slots.size());
  const float scrolled = Scroller().Content->AnchoredPosition().y - Padding;
  const int first = m_Columns * std::max(0, int(scrolled / pitch));
  // An entry keeps the same row object for as long as it is visible.
  for (int index = first; index < first + slots; ++index) {
    // With 6 slots and first = 4, entries 4 to 9 use slots 4, 5, 0, 1, 2, 3. When first becomes 5,
    // only slot 4 changes, from entry 4 to entry 10.
    Place(m_Slots[std::size_t(index % slots)], index);
  }
  if (first + slots >= m_Count && std::exchange(m_CountAtLastEnd, m_Count) < m_Count)
    OnEndReached();
}

void RecyclingList::Place(Slot& slot, int index) {
  if (std::exchange(slot.Index, index) == index) return;
  if (index >= m_Count) {
    if (slot.Row) slot.Row->SetActive(false);
    return;
  }
  if (!slot.Row) slot.Row = engine::Object::Copy(RowTemplate, &Scroller().Content->GetObject());
  PutInPlace(RectOf(*slot.Row), index);
  slot.Row->SetActive(true);
  m_Fill(*slot.Row, index);
}

void RecyclingList::PutInPlace(RectTransform& row, int index) const {
  const engine::Vector2 size = RowSize();
  const float top = -Padding - float(index / m_Columns) * (size.y + Spacing);
  if (IsGrid) {
    const float column = float(index % m_Columns) - float(m_Columns - 1) / 2;
    row.SetAnchors({0.5F, 1}, {0.5F, 1});
    row.SetPivot({0.5F, 1});
    row.SetSizeDelta(size);
    row.SetAnchoredPosition({column * (size.x + Spacing), top});
  } else {
    row.SetAnchors({0, 1}, {1, 1});
    row.SetPivot({0.5F, 1});
    row.SetSizeDelta({-2 * Padding, size.y});
    row.SetAnchoredPosition({0, top});
  }
}

}  // namespace ui
