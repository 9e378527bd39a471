#pragma once

#include "engine/core/Event.h"
#include "net/protocol/player/Currency.h"

namespace economy {

// The player's balances. They are stored in the account record of the user cache. All changes go
// through this class, most of them from GoodsReceiver.
class Wallet : public engine::Tracked {
 public:
  engine::Event<const net::Currency&> OnChanged;

  void UpdateMoney(const net::Currency& currency) const;
  // The list and its entries may be none.
  void UpdateMoney(const engine::List<engine::Shared<net::Currency>>& currencies) const;
  // Raises the event for points, marbles and tickets, for new screens.
  void Announce() const;
  // 0 if the lobby has not listed the currency.
  int32_t AmountOf(net::ZarnCurrency currencyId) const;
};

}  // namespace economy
