#pragma once

#include "economy/inventory/HallInventory.h"

namespace economy {

// Prolongs a rental that somebody wears, of whom the inventory keeps no other copy. False for
// everything else.
bool ExtendWornRental(const HallInventory& inventory, const net::UserItem& item);

}  // namespace economy
