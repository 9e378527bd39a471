#pragma once

#include <optional>

#include "economy/inventory/HallInventory.h"

// Moves fashion and cards between the backpacks and the class loadouts.
namespace economy {

struct WornItem {
  bool IsCard = false;
  net::EquipmentPart Part = {};
  SlotRef Slot;

  // The index among the card parts or among the fashion parts, starting with 0.
  int32_t PartIndex() const;
};

// Takes the item out of its backpack and puts it on the part in its slot id. The class takes off
// what it wore there. None if the item is not in the backpack or if there is no such part.
std::optional<WornItem> PutOn(HallInventory& inventory, const net::UserItem& item, int32_t classId);
// Leaves an empty slot on the part. The item returns to its backpack, unless another class wears it
// too. None if the class does not wear it.
std::optional<WornItem> TakeOff(HallInventory& inventory, int32_t uid, int32_t classId);
// Sets the date on which a rented piece of fashion expires, in every list that has it.
void SetExpireDate(HallInventory& inventory, int32_t uid, int32_t expireDate);
// Extends a rental that a class wears, in every list that has it. False for everything else.
bool ExtendWornRental(HallInventory& inventory, const net::UserItem& item);
// Removes a piece of fashion from every class and list. Returns its slot, or none if there is no
// such piece.
SlotRef Forget(HallInventory& inventory, int32_t uid);

}  // namespace economy
