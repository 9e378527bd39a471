/*
 * Shows the chosen material with its description, its picture and a cell for each monster that
 * drops it.
 */
#include "ui/progression/book/MaterialCollectionPanelUI.h"

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/progression/book/DropUI.h"
#include "ui/widgets/CellList.h"

namespace ui::book {

REGISTER_CLASS(MaterialCollectionPanelUI, "Zarn.Vorn.Layer.StudentBook.MaterialCollectionPanelUI");

void MaterialCollectionPanelUI::ShowDetail(const Topic& topic) {
  const auto item = data::FindRow<data::Item>(topic.SubjectId("Item"));
  // CollectionPage::Show has already written the topic name. The item name replaces it, and the
  // topic name remains if there is no item.
  if (item) m_TitleName->Text = item->Name;
  m_MaterialInfo->Text = item ? item->Description : "";
  m_Loader.Load(m_Icon, item ? item->AssetPath : "");
  // Runs without an item too, with the id 0, so that the monsters of the former topic do not stay
  // in the list.
  m_MonsterPool->Show<DropUI>(DroppersOf(item ? item->Id : 0),
                              [](DropUI& cell, const Drop& drop) { cell.ShowMonster(drop); });
}

}  // namespace ui::book
