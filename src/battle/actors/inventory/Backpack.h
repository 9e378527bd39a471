#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/inventory/InventoryData.h"

namespace battle {

// The slot operations on what a player carries in a match: backpack, materials and equipment slots.
// It keeps every stack's SlotId equal to its place in its list. A view that costs nothing to make:
//
//   Backpack(*detail->Inventory).Take(stack, 1);
class Backpack {
 public:
  using Stack = engine::Shared<net::SlotData>;
  using SlotList = net::InventoryData::SlotList;

  // How a pick-up may be stored.
  struct Limits {
    int32_t StackSize = 1;
    int32_t Room = 0;  // stacks that the list may hold; with 0 a pick-up only tops up
  };
  struct Change {
    Stack Changed;
    bool IsNew = false;  // otherwise it was topped up
  };
  struct Pickup {
    std::vector<Change> Changes;  // in the order in which they happened
    int32_t LeftOver = 0;         // units that found no place
  };

  explicit Backpack(net::InventoryData& inventory) : m_Inventory(inventory) {}

  // None for sources other than backpack, cart and materials.
  SlotList ListOf(net::InventorySource source) const;
  static net::InventorySource SourceFor(net::ItemGroupType group);
  static bool IsWearable(net::ItemGroupType group);
  // None where there is no such place.
  Stack At(net::InventorySource source, int32_t slotId) const;
  // Whether this very stack lies in one of the lists.
  bool Holds(const Stack& stack) const;
  // The first of the smallest stacks of an item that have at least so many units; none without any.
  Stack FindSmallest(net::InventorySource source, int32_t itemId, net::ItemGroupType group,
                     int32_t quantity) const;

  // Tops up one stack, then fills new ones. Only consumables and materials join a stack.
  Pickup PickUp(int32_t itemId, net::ItemGroupType group, int32_t quantity, Limits limits);
  // To the end of a list, whatever its capacity.
  void Append(net::InventorySource source, const Stack& stack);
  // Both do nothing to a stack that lies in no list. A stack that Take empties is removed.
  void Remove(const Stack& stack);
  void Take(const Stack& stack, int32_t quantity);
  // Exchanges two places of the backpack; false where one of them does not exist.
  bool Swap(int32_t first, int32_t second);

  bool HasSlot(net::EquipmentSubType slot) const;
  // None where the slot is empty or does not exist.
  Stack Equipped(net::EquipmentSubType slot) const;
  // The stack leaves its list, if it lay in one, and replaces what the slot held.
  void Equip(net::EquipmentSubType slot, const Stack& stack);
  // Empties the slot and returns what it held, if anything.
  Stack Unequip(net::EquipmentSubType slot);

  // Lets the cooldowns of backpack and cart run down.
  void CoolDown(float seconds);

 private:
  int32_t TopUp(const SlotList& list, int32_t itemId, int32_t quantity, int32_t stackSize,
                Pickup& pickup);

  net::InventoryData& m_Inventory;
};

}  // namespace battle
