#pragma once

#include "economy/Wallet.h"
#include "economy/inventory/HallInventory.h"

namespace economy {

// What the items of a received inventory are to the player's own.
enum class Filing {
  NewTotals,  // Each amount is how many the player has now.
  Gains,      // Each amount comes on top of what the player has.
  Replace     // They are all that is left in the inventory of this type.
};

enum class Toasts {
  None,
  EachItem,
  FirstOfKind,  // one for each kind, with the amount of its first item
  SumOfKind     // one for each kind, with the amounts added up
};

// What a toast counts. Money always goes by its Amount.
enum class ToastAmount {
  Amount,
  Received,  // the item's ReceivedAmount
  Gain       // what the new total adds to the player's own; nothing gained gives no toast
};

// What one reply brings, and how it is meant. Everything may be none. An inventory without a list
// is an empty one, because empty lists travel as none.
struct Goods {
  engine::Shared<net::UserInventory> Inventory;
  engine::List<engine::Shared<net::UserInventory>> Inventories;
  Items SingleItems;  // always with their new totals
  engine::List<engine::Shared<net::Currency>> Balances;
  Filing How = Filing::NewTotals;
  Toasts Announce = Toasts::None;
  ToastAmount Shown = ToastAmount::Amount;
};

// Where everything goes that a reply of the lobby gives to the player or leaves him:
//
//   GetHall().Goods.Receive({.Inventory = response.UserInventory,
//                            .Balances = response.CurrencyList,
//                            .Announce = economy::Toasts::EachItem});
//
// Money among the items is announced, but only the balances change what the player has of it.
class GoodsReceiver : public engine::Tracked {
 public:
  engine::Event<const net::UserItem&, int32_t> OnToast;  // with the amount to show

  explicit GoodsReceiver(const Wallet& wallet) : m_Wallet(wallet) {}

  // First the inventory, then the balances, then the toasts. What cannot be filed is logged and
  // costs nothing else.
  void Receive(const Goods& goods) const;
  // What an item with its new total adds to the player's own. Ask before it is received.
  static int32_t CalculateReceiveAmount(const net::UserItem& item);

 private:
  const Wallet& m_Wallet;
};

}  // namespace economy
