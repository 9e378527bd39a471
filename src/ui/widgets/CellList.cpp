/*
 * Keeps the cells of a list, which are created on demand and hidden when unused.
 */
#include "ui/widgets/CellList.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(CellList, "Zarn.Vorn.Ui.CellList");

engine::Object& CellList::CellAt(std::size_t index) {
  // Show asks for the indexes in order from 0, so an index is at most one past the last cell.
  if (index == m_Cells.size()) {
    m_Cells.push_back(engine::Object::Copy(CellTemplate, &GetObject()));
  }
  m_Cells[index]->SetActive(true);
  return *m_Cells[index];
}

void CellList::HideFrom(std::size_t count) {
  for (std::size_t i = count; i < m_Cells.size(); ++i) m_Cells[i]->SetActive(false);
}

}  // namespace ui
