#pragma once

#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/HallInventory.h"

namespace ui {

// What the pages of the fitting room share.
struct Wardrobe {
  economy::HallInventory& Owned;
  economy::ClassLooks& Looks;  // dresses the player's avatar
  int32_t ClassId = 0;         // whose clothes are on show
};

// The class whose look the player shows; 0 without an avatar.
int32_t LoadoutClass();

}  // namespace ui
