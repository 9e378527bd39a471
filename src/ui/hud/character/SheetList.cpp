/*
 * Keeps a pool of rows under m_Content: the first m_ShownCount children are in use, and the others
 * wait for reuse.
 */
#include "ui/hud/character/SheetList.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(SheetList, "Zarn.Vorn.Layer.BattleGround.CharacterInfo.SheetList");

void SheetList::Clear() {
  while (m_ShownCount > 0) m_Content->Child(--m_ShownCount)->SetActive(false);
  engine::RectOf(*m_Content).SetAnchoredPosition({});
  SetShown(m_EmptyHint, true);
}

engine::Object& SheetList::AddRow() {
  // With 3 children and 3 shown, a fourth is copied. After Clear, child 0 is taken again first.
  if (m_ShownCount == std::size_t(m_Content->ChildCount()))
    engine::Object::Copy(m_RowTemplate, m_Content);
  engine::Object& row = *m_Content->Child(m_ShownCount++);
  row.SetActive(true);
  SetShown(m_EmptyHint, false);
  return row;
}

}  // namespace ui
