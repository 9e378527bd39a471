#pragma once

#include <optional>

#include "economy/inventory/HallInventory.h"

// How fashion and cards move between the backpacks and the class loadouts.
namespace economy {

struct WornItem {
  bool IsCard = false;
  net::EquipmentPart Part = {};
  SlotRef Slot;

  // Among the card parts, or among the fashion parts, from 0.
  int32_t PartIndex() const;
};

// Takes the item out of its backpack and puts it on the part that its slot id names. What the class
// wore there is taken off. None where the backpack lacks the item or there is no such part.
std::optional<WornItem> PutOn(HallInventory& inventory, const net::UserItem& item, int32_t classId);
// Leaves an empty slot on the part. The item goes to its backpack, unless another class wears it.
// None where the class does not wear it.
std::optional<WornItem> TakeOff(HallInventory& inventory, int32_t uid, int32_t classId);
// Of a rented piece of fashion, wherever it is.
void SetExpireDate(HallInventory& inventory, int32_t uid, int32_t expireDate);
// Removes a piece of fashion from every class and list. Returns its slot; none where it is unknown.
SlotRef Forget(HallInventory& inventory, int32_t uid);

}  // namespace economy
