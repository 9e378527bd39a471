#include "ui/widgets/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/reflect/Describe.h"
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
  if (count < m_Count) m_CountAtLastEnd = 0;
  m_Count = count;
  m_Fill = std::move(fill);
  RectTransform& content = *Scroller().Content;
  content.SetHeight(2 * Padding + float(count) * (RowHeight() + Spacing) - Spacing);
  const float lowest = std::max(0.0F, content.Height() - RectOf(GetObject()).Height());
  if (content.AnchoredPosition().y > lowest) content.SetAnchoredPosition({0, lowest});
  Refresh();
}

engine::ScrollRect& RecyclingList::Scroller() const {
  return *GetObject().GetComponent<engine::ScrollRect>();
}

float RecyclingList::RowHeight() const {
  return std::max(RectOf(*RowTemplate).SizeDelta().y, 1.0F);
}

void RecyclingList::PlaceRows() {
  const float pitch = RowHeight() + Spacing;
  const int inSight = int(std::ceil(RectOf(GetObject()).Height() / pitch)) + 1;
  if (inSight > std::ssize(m_Slots)) m_Slots.resize(std::size_t(inSight));
  const int slots = int(m_Slots.size());
  const int first = std::max(0, int((Scroller().Content->AnchoredPosition().y - Padding) / pitch));
  // An entry keeps its row for as long as it is in sight.
  for (int index = first; index < first + slots; ++index) {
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
  RectTransform& rect = RectOf(*slot.Row);
  rect.SetAnchors({0, 1}, {1, 1});
  rect.SetPivot({0.5F, 1});
  rect.SetSizeDelta({-2 * Padding, RowHeight()});
  rect.SetAnchoredPosition({0, -Padding - float(index) * (RowHeight() + Spacing)});
  slot.Row->SetActive(true);
  m_Fill(*slot.Row, index);
}

}  // namespace ui
