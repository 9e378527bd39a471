#pragma once

#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace net {
struct SlotData;
}  // namespace net

namespace battle::client {

// Turns what the player does with the own items into the commands of the running mode. Nothing in
// the inventory changes until the answer arrives.
class ItemRequests : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;

  // Also carries out what the pick-up settings want done with new equipment.
  explicit ItemRequests(OwnInventory& inventory);

  // Refused while the character is busy or the item cools down. An item that revives goes to the
  // nearest team mate in reach, and is refused without one.
  void OnInventoryUseItem(Slot item);
  void OnInventoryEquipItem(Slot item);
  void OnInventoryUnEquipItem(Slot item);
  // A quantity of 0 drops the whole stack.
  void OnInventoryDropItem(Slot item, int quantity);
  // From the backpack to the cart, or from anywhere else to the backpack.
  void OnInventoryMoveItem(Slot item);
  void OnInventorySortItem(int first, int second);

 private:
  OwnInventory& m_Inventory;
};

}  // namespace battle::client
