/*
 * Lists the uniforms of the selected class and lets the player choose one. ShowClass sets the
 * title, selects the worn look or else the first, and scrolls to it. Selecting a look updates the
 * texts and draws all cells again, since the marks depend on the current and the worn look. Only a
 * press on a cell also calls OnChosen, through which the fitting room dresses the avatar.
 */
#include "ui/wardrobe/VornUniform.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(UniformItem, "Zarn.Vorn.Wardrobe.UniformItem");
REGISTER_CLASS(VornUniform, "Zarn.Vorn.Wardrobe.VornUniform");

void UniformItem::SetDisplay(const SkinLook& look, bool isUnlocked, bool isOnSale) {
  SetText(m_Title, look.Color->Name);
  // The flag serves as an index: false takes entry 0, the locked colour, and true takes entry 1.
  // Both arrays need two entries, or at() throws.
  m_Title->Color = m_StasusColorArray.at(isUnlocked);
  m_Icon->Color = m_IconColorArray.at(isUnlocked);
  // An unlocked look shows neither mark. A locked one shows exactly one of them, and ShowUniforms
  // decides which by whether there is a recipe.
  SetShown(m_Lock, !isUnlocked && isOnSale);
  SetShown(m_NotOnSell, !isUnlocked && !isOnSale);
  // Cells are drawn again at each selection, so a cell that keeps its row also keeps its picture
  // and loads nothing.
  if (std::exchange(m_Row, look.Row) == look.Row) return;
  ShowSprite(m_Icon, nullptr);
  battle::InventoryHelper::GetItemSpriteAsync(
      look.Row->AssetPath, [self = engine::Ref(this), row = look.Row](const auto& sprite) {
        // The cell may be gone or have another row by the time the picture arrives. If it asked
        // for row A and then for row B, a late picture of A is dropped because m_Row is B.
        if (self && self->m_Row == row) ShowSprite(self->m_Icon, sprite);
      });
}

void VornUniform::ShowClass() {
  ChangeTitle();
  const std::vector<SkinLook> looks = LooksOfClass();
  // The list is still drawn, so that the uniforms of the former class disappear.
  if (looks.empty()) return ShowUniforms();
  const auto worn = std::ranges::find_if(looks, [this](const auto& look) { return IsWorn(look); });
  const int place = worn == looks.end() ? 0 : int(worn - looks.begin());
  OnSelectUniform(looks[std::size_t(place)]);
  ScrollTo(place, int(looks.size()));
}

void VornUniform::ChangeTitle() {
  const auto row = data::FindRow<data::CharacterClass>(m_Wardrobe->ClassId);
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const auto asset = resources->Loader()->LoadAssetBundleAsset<data::VornActorCharacterObject>(
      row ? row->AssetPath : "", true);
  ShowSprite(m_ClassIcon, asset ? asset->BigClassIconWithBg : nullptr);
  SetText(m_ClassTitle,
          engine::Format(data::LocalizeSystem::Get("UNIFORM_OF_CLASS"), row ? row->Name : ""));
}

std::vector<SkinLook> VornUniform::LooksOfClass() const {
  std::vector<SkinLook> looks = Looks();
  std::erase_if(looks, [this](const SkinLook& look) {
    return look.Skin->CharacterClassId != m_Wardrobe->ClassId;
  });
  // Looks of equal rarity keep their order from Looks(). Rarities 2, 1, 2 become 1, 2, 2, with the
  // two 2s in their former order.
  std::ranges::stable_sort(looks, {}, [](const SkinLook& look) { return look.Skin->Rarity; });
  return looks;
}

void VornUniform::OnSelectUniform(const SkinLook& look) {
  const bool isOwned = UidOf(look) != 0;
  SetText(m_Title, look.Color->Name);
  const std::string& description = look.Row->Description;
  // A row without a text of its own falls back on the description of its skin.
  SetText(m_Description, description.empty() ? look.Skin->Description : description);
  SetShown(m_PleaseUnlockBar, !isOwned);
  Choose(look);
  // Drawing comes after Choose, because the cells compare their row with m_Current.
  ShowUniforms();
}

void VornUniform::ShowUniforms() {
  m_Uniforms->Show<UniformItem>(LooksOfClass(), [this](UniformItem& cell, const SkinLook& look) {
    cell.SetDisplay(look, UidOf(look) != 0, bool(RecipeOf(look)));
    SetShown(cell.Select, m_Current && m_Current->Row == look.Row);
    SetShown(cell.Check, IsWorn(look));
    // The look is captured by value, because the list it comes from is temporary and gone when the
    // button is pressed.
    cell.OnPress = [this, look] {
      OnSelectUniform(look);
      OnChosen();
    };
  });
}

void VornUniform::PutOn(net::UserAppearance& appearance, const SkinLook& look) const {
  // The id and colour are set as a pair, so no colour of another uniform is left over. BodyId is
  // not touched.
  appearance.Set(&net::ClassAppearance::UniformId, look.Skin->Id);
  appearance.Set(&net::ClassAppearance::UniformColorId, look.Color->Id);
}

std::string VornUniform::NameOf(const SkinLook& look) const {
  const auto row = data::FindRow<data::CharacterClass>(m_Wardrobe->ClassId);
  // A class named Guard and a colour named Red give "Guard (Red)". Without a class row the skin's
  // name is used.
  return engine::Format("{0} ({1})", row ? row->Name : look.Skin->Name, look.Color->Name);
}

}  // namespace ui
