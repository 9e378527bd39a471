/*
 * Finds the class by ClassId, which must be set before SetDisplay, and writes its name to the
 * label, or an empty text if there is no such row.
 */
#include "ui/wardrobe/UniformClassMenu.h"

#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace ui {

REGISTER_CLASS(UniformClassMenu, "Zarn.Vorn.Wardrobe.UniformClassMenu");

void UniformClassMenu::SetDisplay() {
  const auto row = data::FindRow<data::CharacterClass>(ClassId);
  ClassName->Text = row ? row->Name : "";
}

}  // namespace ui
