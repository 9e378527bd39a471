#pragma once

#include "economy/Wallet.h"
#include "economy/inventory/HallInventory.h"

namespace economy {

// How the items of a received inventory relate to those that the player has.
enum class Filing {
  NewTotals,  // each amount is the player's new total
  Gains,      // each amount is added to what the player has
  Replace     // the list replaces the whole inventory of this type
};

enum class Toasts {
  None,
  EachItem,
  SumOfKind  // one for each kind, with the amounts added up
};

// How a toast finds out how much the player got. For money and with Filing::Gains, it is Amount.
enum class ToastAmount {
  Received,  // the item's ReceivedAmount
  Gain       // increase of the player's total; no toast without an increase, except for rentals
};

// The contents of one reply, and how to handle them. Every member may be none. An inventory without
// a list counts as empty, because empty lists are sent as none.
struct Goods {
  engine::Shared<net::UserInventory> Inventory;
  engine::List<engine::Shared<net::UserInventory>> Inventories;
  Items SingleItems;  // always with their new totals
  engine::List<engine::Shared<net::Currency>> Balances;
  Filing How = Filing::NewTotals;
  Toasts Announce = Toasts::None;
  ToastAmount Shown = ToastAmount::Received;
};

// Receives everything in a lobby reply that changes what the player owns:
//   GetHall().Goods.Receive({.Inventory = response.UserInventory,
//                            .Balances = response.CurrencyList,
//                            .Announce = economy::Toasts::EachItem});
// Money among the items only causes toasts. The balances determine how much the player has.
class GoodsReceiver : public engine::Tracked {
 public:
  engine::Event<const net::UserItem&, int32_t> OnToast;  // item and amount to show

  explicit GoodsReceiver(const Wallet& wallet) : m_Wallet(wallet) {}

  // Handles the inventory first, then the balances, then the toasts. Items that do not fit anywhere
  // are logged and skipped. Items that are none were sent to the mailbox. The player is told, and
  // they are removed from the lists, so that screens can show the others.
  void Receive(const Goods& goods) const;
  // By how much an item with its new total increases what the player has. Call it before Receive.
  static int32_t CalculateReceiveAmount(const net::UserItem& item);

 private:
  const Wallet& m_Wallet;
};

}  // namespace economy
