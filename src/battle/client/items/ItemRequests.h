#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace net {
struct SlotData;
}  // namespace net

namespace battle::client {

// Turns the player's actions on items into the commands of the running mode. The inventory changes
// only when the answer arrives.
class ItemRequests : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;

  engine::Event<> OnTimedUse;  // An item is used that takes a while.

  // Also follows the settings for what to do with new equipment.
  explicit ItemRequests(OwnInventory& inventory);

  // Refused while the character is busy or the item cools down. An item that revives is used on the
  // nearest team mate in reach, and is refused if there is none.
  void OnInventoryUseItem(Slot item);
  void OnInventoryEquipItem(Slot item);
  void OnInventoryUnEquipItem(Slot item);
  // A quantity of 0 drops the whole stack.
  void OnInventoryDropItem(Slot item, int quantity);
  // Moves an item from the backpack to the cart, or from anywhere else to the backpack.
  void OnInventoryMoveItem(Slot item);
  void OnInventorySortItem(int first, int second);

 private:
  // Requests name only the slot. When the last unit of a stack goes, others move up, so until the
  // answer to that, a request for them would mean a wrong item. False if that is the case now.
  bool Claim(const Slot& item);

  OwnInventory& m_Inventory;
  Slot m_Leaving;  // the last unit that was requested
  double m_LeavingSince = 0;
};

}  // namespace battle::client
