#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/inventory/InventoryData.h"

namespace battle {

// The operations on the slots that a player carries in a match: backpack, materials and equipment.
// They keep the SlotId of every stack equal to its index in the list. This is only a view, so
// create one whenever you need it:
//   Backpack(*detail->Inventory).Take(stack, 1);
class Backpack {
 public:
  using Stack = engine::Shared<net::SlotData>;
  using SlotList = net::InventoryData::SlotList;

  // Limits for storing an item that is picked up.
  struct Limits {
    int32_t StackSize = 1;
    int32_t Room = 0;  // most stacks in the list; with 0 a pick-up only fills up existing stacks
  };
  struct Change {
    Stack Changed;
    bool IsNew = false;  // false: an existing stack was filled up
  };
  struct Pickup {
    std::vector<Change> Changes;  // in the order in which they happened
    int32_t LeftOver = 0;         // units that did not fit
  };

  explicit Backpack(net::InventoryData& inventory) : m_Inventory(inventory) {}

  // None for sources other than backpack, cart and materials.
  SlotList ListOf(net::InventorySource source) const;
  static net::InventorySource SourceFor(net::ItemGroupType group);
  static bool IsWearable(net::ItemGroupType group);
  // None if there is no such place.
  Stack At(net::InventorySource source, int32_t slotId) const;
  // Whether one of the lists contains this very record.
  bool Holds(const Stack& stack) const;
  // The smallest stack of the item that has at least this many units, and the first of several such
  // stacks. None if there is no such stack.
  Stack FindSmallest(net::InventorySource source, int32_t itemId, net::ItemGroupType group,
                     int32_t quantity) const;

  // Fills up one existing stack, then adds new ones. Only consumables and materials share a stack.
  Pickup PickUp(int32_t itemId, net::ItemGroupType group, int32_t quantity, Limits limits);
  // Appends to a list, whatever its capacity.
  void Append(net::InventorySource source, const Stack& stack);
  // Both ignore a stack that is in no list. Take removes a stack that it empties.
  void Remove(const Stack& stack);
  void Take(const Stack& stack, int32_t quantity);
  // Exchanges two places of the backpack; false if one of them does not exist.
  bool Swap(int32_t first, int32_t second);

  bool HasSlot(net::EquipmentSubType slot) const;
  // None if the slot is empty or does not exist.
  Stack Equipped(net::EquipmentSubType slot) const;
  // Removes the stack from its list, if it is in one, and replaces what the slot held.
  void Equip(net::EquipmentSubType slot, const Stack& stack);
  // Empties the slot and returns what it held, if anything.
  Stack Unequip(net::EquipmentSubType slot);

  // Advances the cooldowns of the items in backpack and cart.
  void CoolDown(float seconds);

 private:
  int32_t TopUp(const SlotList& list, int32_t itemId, int32_t quantity, int32_t stackSize,
                Pickup& pickup);

  net::InventoryData& m_Inventory;
};

}  // namespace battle
