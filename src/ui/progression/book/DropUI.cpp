/*
 * Fills a cell for one drop, seen from either side: on a monster's page it shows the material, on
 * a material's page the monster. The id in the drop means an item or a monster accordingly, so the
 * caller must pick the matching method.
 */
#include "ui/progression/book/DropUI.h"

#include "data/catalogue/CatalogAssetManager.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(DropUI, "Zarn.Vorn.Layer.StudentBook.DropUI");

void DropUI::ShowMaterial(const Drop& drop) {
  const auto item = data::FindRow<data::Item>(drop.Id);
  m_Loader.Load(m_Icon, item ? item->AssetPath : "");
  SetTexts(item ? item->Name : "", drop.Chance);
}

void DropUI::ShowMonster(const Drop& drop) {
  // Picture and name come from different sources, the catalogue and the table, so one can be
  // missing while the other is shown.
  const auto asset =
      data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(drop.Id);
  const auto monster = data::FindRow<data::CharacterMonster>(drop.Id);
  ShowSprite(m_Icon, asset ? asset->EnableIcon : nullptr);
  SetTexts(monster ? monster->Name : "", drop.Chance);
}

void DropUI::SetTexts(const std::string& name, float chance) {
  SetText(m_Name, name);
  // The chance is a fraction, so 0.25 is shown as "25%". There are no decimals: 0.004 becomes
  // "0%".
  m_Chance->Text = engine::Format("{0:n0}%", 100 * chance);
}

}  // namespace ui::book
