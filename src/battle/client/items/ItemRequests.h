#pragma once

#include <vector>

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

  engine::Event<const Slot&> OnUse;  // raised when the request is sent
  engine::Event<> OnTimedUse;        // The item takes a while.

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
  struct Leaving {
    Slot Item;
    double Until = 0;  // when its request must have been refused
  };

  // Requests name only the slot, and the others move up when the last unit of a stack goes. Returns
  // where a request that is sent now will find the item, or -1 if it is used up by then.
  int32_t FutureSlotOf(const Slot& item);
  void NoteUse(const Slot& item);

  OwnInventory& m_Inventory;
  std::vector<Leaving> m_Leaving;  // last units whose requests have no answer yet
};

}  // namespace battle::client
