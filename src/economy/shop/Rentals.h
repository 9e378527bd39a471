#pragma once

#include "economy/inventory/HallInventory.h"

namespace economy {

// Extends a rental that is being worn and of which the inventory has no other copy. False for
// everything else.
bool ExtendWornRental(const HallInventory& inventory, const net::UserItem& item);

}  // namespace economy
