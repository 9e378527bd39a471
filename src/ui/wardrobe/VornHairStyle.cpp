/*
 * Shows hair in two lists, where the selected colour filters the styles. ShowClass starts with the
 * colour that the class wears and calls OnSelectColor, which redraws the colours and picks a
 * style. OnSelectHair then writes the texts, makes the style the current selection and redraws the
 * styles. A press takes the same path and raises OnChosen afterwards, which a plain refresh does
 * not. ShowStyles filters by m_ColorId, so that must be set first.
 */
#include "ui/wardrobe/VornHairStyle.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Image.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(HairColorItem, "Zarn.Vorn.Wardrobe.HairColorItem");
REGISTER_CLASS(HairStyleItem, "Zarn.Vorn.Wardrobe.HairStyleItem");
REGISTER_CLASS(VornHairStyle, "Zarn.Vorn.Wardrobe.VornHairStyle");

void HairStyleItem::SetDisplay(const SkinLook& look, bool isUnlocked) {
  SetShown(m_Lock, !isUnlocked);
  m_Icon->Color = isUnlocked ? engine::Color::White : m_LockColor;
  // For the same row the picture is already there or on its way, so only the lock and the tint
  // above are updated.
  if (std::exchange(m_Row, look.Row) == look.Row) return;
  // Removes the picture of the previous row, which would otherwise stay visible until the new one
  // has loaded.
  ShowSprite(m_Icon, nullptr);
  battle::InventoryHelper::GetItemSpriteAsync(
      look.Row->AssetPath, [self = engine::Ref(this), row = look.Row](const auto& sprite) {
        // By the time the picture arrives, the cell may be gone or may show another row. A late
        // picture is then dropped.
        if (self && self->m_Row == row) ShowSprite(self->m_Icon, sprite);
      });
}

void VornHairStyle::ShowClass() {
  // If nothing is worn this stays 0. Unless a colour has that id, no styles are shown until the
  // player presses a colour.
  m_ColorId = 0;
  for (const SkinLook& look : Looks()) {
    if (IsWorn(look)) m_ColorId = look.Color->Id;
  }
  OnSelectColor(m_ColorId);
}

void VornHairStyle::OnSelectColor(int32_t colorId) {
  m_ColorId = colorId;
  m_Current.reset();
  std::vector<engine::Shared<data::ColorPalette>> colors;
  data::Tables().ForEachRow<data::ColorPalette>([&](const auto& color) {
    // Colours that none of the looks use are left out, since pressing one would lead to an empty
    // list.
    if (std::ranges::count(Looks(), color, &SkinLook::Color) > 0) colors.push_back(color);
  });
  m_Colors->Show<HairColorItem>(colors, [this](HairColorItem& cell, const auto& color) {
    if (const auto parsed = engine::Color::TryParseHtml(color->Code)) cell.Icon->Color = *parsed;
    SetShown(cell.Select, color->Id == m_ColorId);
    // The id is copied, because the press comes after this function has returned.
    cell.OnPress = [this, id = color->Id] {
      OnSelectColor(id);
      OnChosen();
    };
  });

  std::vector<SkinLook> styles = Looks();
  std::erase_if(styles, [&](const SkinLook& look) { return look.Color->Id != colorId; });
  const auto worn = std::ranges::find_if(styles, [this](const auto& look) { return IsWorn(look); });
  // Must come before the access to the first style below. The empty list is still drawn, so that
  // the cells of the previous colour disappear.
  if (styles.empty()) return ShowStyles();
  const int place = worn == styles.end() ? 0 : int(worn - styles.begin());
  OnSelectHair(styles[std::size_t(place)]);
  const int columns = m_HairStyles->GetObject().GetComponent<engine::GridLayout>()->Columns;
  // Scrolling works in rows, and the number of rows is rounded up. With 4 columns, 10 styles make
  // 3 rows, and place 5 is in row 1.
  ScrollTo(place / columns, (int(styles.size()) + columns - 1) / columns);
}

void VornHairStyle::OnSelectHair(const SkinLook& look) {
  SetText(m_Title, look.Skin->Name);
  SetText(m_Description, look.Skin->Description);
  Choose(look);
  ShowStyles();
}

void VornHairStyle::ShowStyles() {
  std::vector<SkinLook> styles = Looks();
  std::erase_if(styles, [this](const SkinLook& look) { return look.Color->Id != m_ColorId; });
  m_HairStyles->Show<HairStyleItem>(styles, [this](HairStyleItem& cell, const SkinLook& look) {
    cell.SetDisplay(look, UidOf(look) != 0);
    SetShown(cell.Select, m_Current && m_Current->Row == look.Row);
    // The look is copied, since the local list of styles no longer exists when the player presses
    // the cell.
    cell.OnPress = [this, look] {
      OnSelectHair(look);
      OnChosen();
    };
  });
}

void VornHairStyle::PutOn(net::UserAppearance& appearance, const SkinLook& look) const {
  appearance.Set(&net::ClassAppearance::HairStyleId, look.Skin->Id);
  appearance.Set(&net::ClassAppearance::HairColorId, look.Color->Id);
}

std::string VornHairStyle::NameOf(const SkinLook& look) const {
  // A style called Bob in the colour Red becomes "Bob (Red)", which tells apart looks that share a
  // style.
  return engine::Format("{0} ({1})", look.Skin->Name, look.Color->Name);
}

}  // namespace ui
