#pragma once

#include "engine/core/Event.h"
#include "net/protocol/player/Currency.h"

namespace economy {

// The player's balances. They live in the account record of the user cache; whatever changes one
// hands it in here, most of it through GoodsReceiver.
class Wallet : public engine::Tracked {
 public:
  engine::Event<const net::Currency&> OnChanged;

  // A currency that the account does not have is raised but not added.
  void UpdateMoney(const net::Currency& currency) const;
  // The list and what is in it may be none.
  void UpdateMoney(const engine::List<engine::Shared<net::Currency>>& currencies) const;
  // Raises every balance, for screens that have just been made.
  void Announce() const;
  // 0 for a currency that the account does not have.
  int32_t AmountOf(net::ZarnCurrency currencyId) const;
};

}  // namespace economy
