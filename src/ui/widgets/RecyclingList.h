#pragma once

#include <functional>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
class ScrollRect;
}  // namespace engine

namespace ui {

// A vertical list of any length. It only creates the visible rows, and reuses them when it scrolls.
// Add it to the object of a ScrollRect whose content is anchored "stretch-top" and has no layout.
// As a grid, it places as many copies of the template next to each other as fit.
//   m_List->Show<ScoreRow>(count, [this](ScoreRow& row, int index) { row.Fill(m_Scores[index]); });
class RecyclingList : public engine::Component {
 public:
  engine::Ref<engine::Object> RowTemplate;  // all rows have its height
  float Spacing = 8;
  float Padding = 8;  // around all rows
  bool IsGrid = false;
  // Called when the last row becomes visible, once for each length. Use it to load the next page.
  engine::Callback<> OnEndReached;

  // Rows are reused, so `fill` must set everything that can differ. The scroll position is kept if
  // the new length allows it.
  template <class Row, class Fill>
  void Show(int count, Fill fill) {
    SetRows(count,
            [fill](engine::Object& row, int index) { fill(*row.GetComponent<Row>(), index); });
  }
  void Clear() { SetRows(0, nullptr); }
  // Fills the visible rows again. Call it when their entries have changed.
  void Refresh();
  void ScrollToTop();
  int Count() const { return m_Count; }

  void OnLateUpdate() override { PlaceRows(); }

  FIELDS(RowTemplate, Spacing, Padding, IsGrid)

 private:
  struct Slot {
    engine::Ref<engine::Object> Row;
    int Index = -1;  // index of its entry
  };

  void SetRows(int count, std::function<void(engine::Object&, int)> fill);
  engine::ScrollRect& Scroller() const;
  engine::Vector2 RowSize() const;
  int Columns() const;
  void PlaceRows();
  void Place(Slot& slot, int index);
  void PutInPlace(engine::RectTransform& row, int index) const;

  std::function<void(engine::Object&, int)> m_Fill;
  std::vector<Slot> m_Slots;
  int m_Count = 0;
  int m_Columns = 1;
  int m_CountAtLastEnd = 0;
};

}  // namespace ui
