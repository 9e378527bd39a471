#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <utility>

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
//
// Requests name only a slot, and the others move up when a stack goes. So each request waits until
// the one before it has been decided, and in the last moment of a timed use also for its end.
class ItemRequests : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;

  engine::Event<const Slot&>
      OnUse;                   // The player uses an item, though the request may have to wait.
  engine::Event<> OnTimedUse;  // The request for an item that takes a while is sent.
  // What is left of something that takes a while, in seconds. None if the character does no such
  // thing.
  std::function<std::optional<float>()> SecondsBusy = [] { return std::nullopt; };

  // Also follows the settings for what to do with new equipment.
  explicit ItemRequests(OwnInventory& inventory);

  // Refused while the character uses a skill or does something that takes a while, and while the
  // item cools down. An item that revives is used on the nearest team mate in reach, and is refused
  // if there is none.
  void OnInventoryUseItem(Slot item);
  void OnInventoryEquipItem(Slot item);
  void OnInventoryUnEquipItem(Slot item);
  // A quantity of 0 drops the whole stack.
  void OnInventoryDropItem(Slot item, int quantity);
  // Moves an item from the backpack to the cart, or from anywhere else to the backpack.
  void OnInventoryMoveItem(Slot item);
  void OnInventorySortItem(int first, int second);
  // For a request of others that can move the slots, such as a sale.
  void SendInTurn(std::function<void()> send) { Add({nullptr, false, std::move(send)}); }

  // Once a frame: sends the next request if it can be sent.
  void Update();

 private:
  struct Request {
    Slot Item;  // If it has gone meanwhile, nothing is sent.
    bool IsUse = false;
    std::function<void()> Send;
  };

  void Add(Request request);
  void Swap(int first, int second);

  OwnInventory& m_Inventory;
  std::deque<Request> m_Requests;
  bool m_IsFirstSent = false;  // Then it stays in the list until it has been decided.
};

}  // namespace battle::client
