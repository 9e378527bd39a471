#pragma once

#include <vector>

#include "economy/inventory/HallInventory.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace data {
struct ColorPalette;
struct Equipment;
struct ObjectColor;
}  // namespace data

namespace ui {

// A hair style or a uniform in one of its colours.
struct SkinLook {
  engine::Shared<data::ObjectColor> Row;
  engine::Shared<data::Equipment> Skin;
  engine::Shared<data::ColorPalette> Color;

  // Everything that the gender can wear, in the order of the table. The part is UpperHead for hair
  // and UpperBody for uniforms.
  static std::vector<SkinLook> FindAll(net::EquipmentSubType part, net::CharacterGender gender);

  // The first one that the player owns. None if it must be crafted first.
  engine::Shared<net::UserItem> FindIn(const economy::Items& owned) const;
};

}  // namespace ui
