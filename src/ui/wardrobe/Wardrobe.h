#pragma once

#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/HallInventory.h"

namespace ui {

// Data that the pages of the fitting room share.
struct Wardrobe {
  economy::HallInventory& Owned;
  economy::ClassLooks& Looks;  // dresses the player's avatar
  int32_t ClassId = 0;         // selected class
};

// Returns the class whose look the avatar wears. 0 without an avatar.
int32_t LoadoutClass();

}  // namespace ui
