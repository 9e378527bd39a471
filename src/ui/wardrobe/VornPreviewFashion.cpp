/*
 * Pages through the levels of one item on a preview character. Preview finds the list of levels
 * and the item's place in it, and PreviewItem draws that level and is also what the two buttons
 * call. The wardrobe passed to Preview must outlive the paging, because each page takes the
 * class's look from it again.
 */
#include "ui/wardrobe/VornPreviewFashion.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/Recipes.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Toggle.h"
#include "ui/wardrobe/Wardrobe.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornPreviewFashion, "Zarn.Vorn.Wardrobe.VornPreviewFashion");

void VornPreviewFashion::Preview(int32_t itemId, const Wardrobe& wardrobe) {
  m_Wardrobe = &wardrobe;
  m_Levels = economy::FindLevels(itemId);
  GetObject().SetActive(true);
  // With the levels 11, 12 and 13, item 12 gives index 1 and is shown as level 2 with both
  // buttons. An id that is not in the list gives 3, which PreviewItem limits to 2.
  PreviewItem(int(std::ranges::find(m_Levels, itemId) - m_Levels.begin()));
}

void VornPreviewFashion::PreviewItem(int level) {
  const int last = int(m_Levels.size()) - 1;
  // The limit lets NextLevel and PrevLevel add or subtract 1 without a check of their own.
  m_Current = std::clamp(level, 0, last);
  const auto row = battle::InventoryHelper::GetEquipment(m_Levels[std::size_t(m_Current)]);
  if (!row) return;
  SetText(m_Title, row->Name);
  SetText(m_Level, engine::Format(data::LocalizeSystem::Get("FASHION_LEVEL"), m_Current + 1));
  SetShown(m_PrevButton, m_Current > 0);
  SetShown(m_NextButton, m_Current < last);
  m_Pages->Show<engine::Toggle>(
      m_Levels, [&](engine::Toggle& page, int32_t itemId) { page.SetSilently(itemId == row->Id); });
  const auto look = m_Wardrobe->Looks.GetClassAppearance(m_Wardrobe->ClassId);
  look->ChangeByType(row->Type, row->SubType, row->Id);
  m_Character->CreateCharacter(data::UserCache()->CurrentCharacterFullData()->Data->Gender, look);
  // The character has to be created before it can be turned to the part.
  m_Character->ShowPart(row->SubType);
}

}  // namespace ui
