/*
 * Copies a later reply's expiry date to the first worn rental with the same item id; an ExpireDate
 * of 0 means no rental.
 */
#include "economy/shop/Rentals.h"

namespace economy {

bool ExtendWornRental(const HallInventory& inventory, const net::UserItem& item) {
  if (item.ExpireDate == 0) return false;
  for (const auto& [part, classes] : inventory.EquipmentLoadoutDict) {
    for (const auto& [classId, slot] : classes) {
      if (slot->ItemId != item.ItemId || slot->ExpireDate == 0) continue;
      slot->ExpireDate = item.ExpireDate;
      return true;
    }
  }
  return false;
}

}  // namespace economy
