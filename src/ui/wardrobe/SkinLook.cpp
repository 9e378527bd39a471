/*
 * Joins the tables of colour variants, equipment and colours into looks that can be offered, and
 * matches a look with the player's items.
 */
#include "ui/wardrobe/SkinLook.h"

#include <algorithm>

#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"

namespace ui {

std::vector<SkinLook> SkinLook::FindAll(net::EquipmentSubType part, net::CharacterGender gender) {
  std::vector<SkinLook> looks;
  data::Tables().ForEachRow<data::ObjectColor>([&](const engine::Shared<data::ObjectColor>& row) {
    // An inactive row skips the lookup, and the null test below drops it together with rows whose
    // equipment is missing.
    const auto skin = row->IsActive ? data::FindRow<data::Equipment>(row->ObjectId) : nullptr;
    if (!skin || skin->Type != net::EquipmentType::Skin || skin->SubType != part) return;
    if (skin->Gender != gender && skin->Gender != net::CharacterGender::All) return;
    const auto color = data::FindRow<data::ColorPalette>(row->ColorId);
    if (color && color->IsActive) looks.push_back({row, skin, color});
  });
  return looks;
}

engine::Shared<net::UserItem> SkinLook::FindIn(const economy::Items& owned) const {
  const auto found = std::ranges::find_if(owned, [this](const auto& item) {
    // Both ids must match: owning the skin in another colour does not count.
    return item->ItemId == Skin->Id && item->ColorId == Color->Id;
  });
  return found == owned.end() ? nullptr : *found;
}

}  // namespace ui
