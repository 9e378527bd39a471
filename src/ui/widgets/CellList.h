#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Shows a copy of one template for each entry, below its own object and in order. The copies are
// kept and filled anew, so a cell holds nothing of its former entry that `fill` does not set. For
// lists that can grow long, see RecyclingList.
//
//   m_Stars->Show<engine::Image>(steps, [](engine::Image& star, const Step& step) { ... });
class CellList : public engine::Component {
 public:
  engine::Ref<engine::Object> CellTemplate;

  template <class Cell, class Entries, class Fill>
  void Show(const Entries& entries, Fill fill) {
    std::size_t count = 0;
    for (const auto& entry : entries) fill(*CellAt(count++).GetComponent<Cell>(), entry);
    HideFrom(count);
  }
  void Clear() { HideFrom(0); }

  FIELDS(CellTemplate)

 private:
  // Active, and a new one where there are not so many yet.
  engine::Object& CellAt(std::size_t index);
  void HideFrom(std::size_t count);

  std::vector<engine::Ref<engine::Object>> m_Cells;
};

}  // namespace ui
