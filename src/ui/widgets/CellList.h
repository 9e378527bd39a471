#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Shows a copy of a template for each entry, below its own object and in order. The copies are
// reused, so `fill` must set everything that can differ. For long lists, use RecyclingList.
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
  // Activates the cell, and creates it if necessary.
  engine::Object& CellAt(std::size_t index);
  void HideFrom(std::size_t count);

  std::vector<engine::Ref<engine::Object>> m_Cells;
};

}  // namespace ui
