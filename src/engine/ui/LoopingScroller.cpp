/*
 * Shows a long or endless list with a small ring of copied cells. Refill makes the copies, and
 * PlaceCells lays them out around m_Place, the scrolled distance measured in cells. A drag sets
 * m_Place directly, while MoveBy and Release only set m_Target, which OnLateUpdate then
 * approaches. PlaceCells runs once per frame after that, so the other methods just change numbers
 * and never touch the cells.
 */
#include "engine/ui/LoopingScroller.h"

#include <climits>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(LoopingCell, "Engine.LoopingCell");
REGISTER_CLASS(LoopingScroller, "Engine.LoopingScroller");

void LoopingScroller::OnCreate() {
  if (!GetObject().GetComponent<RectMask>()) GetObject().AddComponent<RectMask>();
  if (!GetObject().GetComponent<Graphic>()) {
    GetObject().AddComponent<Image>()->Color = Color::Clear;
  }
  // The template is switched off, so Refill has to activate every copy that it makes.
  if (CellTemplate) CellTemplate->SetActive(false);
  Refill();
}

void LoopingScroller::Refill() {
  for (Cell& cell : m_Cells) {
    if (cell.Shown) cell.Shown->Destroy();
  }
  m_Cells.clear();
  m_Place = m_Target = 0;
  if (!CellTemplate || Contents.empty()) return;
  // Enough cells for the visible area and one more on each side.
  Ref<Object> first = Object::Copy(CellTemplate, &GetObject());
  first->SetActive(true);
  // INT_MIN matches no real position, so the first PlaceCells fills every cell. The first copy
  // must be in the list before the next line, because CellWidth measures it.
  m_Cells.push_back({first, INT_MIN});
  const float shown = RectOf(GetObject()).Width() / CellWidth();
  // With a view of 500 and cells of 200, shown is 2.5, so 5 copies join the first one and the ring
  // has 6 cells.
  for (int i = 0; i < Clamp(int(std::ceil(shown)) + 2, 2, 50); ++i) {
    const Ref<Object> copy = Object::Copy(CellTemplate, &GetObject());
    copy->SetActive(true);
    m_Cells.push_back({copy, INT_MIN});
  }
  PlaceCells();
}

void LoopingScroller::MoveBy(int cells) {
  // Counts from the target and not from the current place, so quick repeated calls add up.
  m_Target = Limit(std::round(m_Target) + float(cells));
}

int LoopingScroller::Index() const {
  return Contents.empty() ? -1 : Wrap(int(std::round(m_Place)));
}

float LoopingScroller::CellWidth() const {
  const Ref<Object> cell = m_Cells.empty() ? nullptr : m_Cells.front().Shown;
  // At least 1, because the result is used as a divisor.
  return std::max(cell ? RectOf(*cell).Width() : 0.0f, 1.0f);
}

int LoopingScroller::Wrap(int place) const {
  const int count = int(Contents.size());
  // The remainder of a negative number is negative in C++. For 5 entries, place -1 gives -1, then
  // 4. The list must not be empty.
  return ((place % count) + count) % count;
}

float LoopingScroller::Limit(float place) const {
  return IsLooping ? place
                   : Clamp(place, 0.0f, float(std::max<std::size_t>(Contents.size(), 1) - 1));
}

void LoopingScroller::OnLateUpdate() {
  if (m_Cells.empty()) return;
  if (!IsDragging() && m_Place != m_Target) {
    const float step = Time::UnscaledDelta() / std::max(Seconds, 0.001f);
    // Far targets are approached faster: 3 cells away it starts with 3 cells per Seconds and slows
    // down to 1.
    const float speed = std::max(1.0f, std::fabs(m_Target - m_Place));
    m_Place = MoveTowards(m_Place, m_Target, step * speed);
  }
  PlaceCells();
}

void LoopingScroller::OnDisable() {
  // Otherwise IsDragging would stay true and block the movement to the target.
  if (IsDragging()) Release();
}

void LoopingScroller::OnDragBegin(PointerEvent& event) {
  m_Finger = event.FingerId;
  m_DragStart = m_Place;
}

void LoopingScroller::OnDrag(PointerEvent& event) {
  if (event.FingerId != m_Finger) return;
  const RectTransform& rect = RectOf(GetObject());
  Vector2 from, to;
  if (!rect.ScreenToLocal(event.PressPosition, from) || !rect.ScreenToLocal(event.Position, to)) {
    return;
  }
  // Both points are in local units, like the cell width. Dragging left by 100 with cells of 200
  // adds 0.5.
  m_Place = Limit(m_DragStart - (to.x - from.x) / CellWidth());
}

void LoopingScroller::OnDragEnd(PointerEvent& event) {
  if (event.FingerId == m_Finger) Release();
}

void LoopingScroller::Release() {
  m_Finger = -1;
  // A fifth of a cell is enough to change to the next one.
  const float way = m_Place - m_DragStart;
  // From 2, a drag by 0.25 gives 2.55 and thus 3, while a drag by 0.2 goes back to 2.
  m_Target = Limit(std::round(m_DragStart + way + (std::fabs(way) > 0.2f ? 0.3f * Sign(way) : 0)));
}

void LoopingScroller::PlaceCells() {
  const float width = CellWidth();
  const int count = int(m_Cells.size());
  const int first = int(std::round(m_Place)) - count / 2;
  for (int place = first; place < first + count; ++place) {
    // Each position keeps its cell as long as it is near.
    Cell& cell = m_Cells[std::size_t(((place % count) + count) % count)];
    const Ref<Object> shown = cell.Shown;
    if (!shown) continue;
    if (cell.Place != place) {
      cell.Place = place;
      const bool isThere = IsLooping || (place >= 0 && place < int(Contents.size()));
      shown->SetActive(isThere);
      if (isThere) {
        for (const Ref<LoopingCell>& content : shown->GetComponents<LoopingCell>()) {
          content->ScrollCellContent(Contents[std::size_t(Wrap(place))]);
        }
      }
    }
    if (!shown || int(m_Cells.size()) != count) return;  // filling a cell may have changed the list
    RectTransform& rect = RectOf(*shown);
    rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    // At m_Place 1.5 and width 200, place 1 is at -100 and place 2 at 100 from the middle.
    rect.SetAnchoredPosition({(float(place) - m_Place) * width, 0});
  }
}

}  // namespace engine
