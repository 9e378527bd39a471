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

// A vertical list of any length that only has the rows in sight, and fills them anew as they scroll
// in. It stands beside a ScrollRect whose content is anchored "stretch-top" and has no layout. As a
// grid, it puts as many copies of the template side by side as there is room for.
//
//   m_List->Show<ScoreRow>(count, [this](ScoreRow& row, int index) { row.Fill(m_Scores[index]); });
class RecyclingList : public engine::Component {
 public:
  engine::Ref<engine::Object> RowTemplate;  // its height is that of every row
  float Spacing = 8;
  float Padding = 8;  // around all rows
  bool IsGrid = false;
  // The last row has come into sight: the time to ask for the next page. Once for each length.
  engine::Callback<> OnEndReached;

  // A row keeps nothing of its former entry that `fill` does not set. The position is kept as far
  // as the new length allows.
  template <class Row, class Fill>
  void Show(int count, Fill fill) {
    SetRows(count,
            [fill](engine::Object& row, int index) { fill(*row.GetComponent<Row>(), index); });
  }
  void Clear() { SetRows(0, nullptr); }
  // Fills the rows in sight again, after their entries have changed.
  void Refresh();
  void ScrollToTop();
  int Count() const { return m_Count; }

  void OnLateUpdate() override { PlaceRows(); }

  FIELDS(RowTemplate, Spacing, Padding, IsGrid)

 private:
  struct Slot {
    engine::Ref<engine::Object> Row;
    int Index = -1;  // Which entry it shows.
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
