#include "economy/Wallet.h"

#include "data/cache/VornUserCache.h"
#include "economy/AccountGuard.h"

namespace economy {
namespace {

using Balances = engine::List<engine::Shared<net::Currency>>;

Balances OwnBalances() {
  const Balances& balances = data::UserCache()->CurrentCharacterFullData()->Data->Currencies;
  return balances ? balances : Balances::New();
}

}  // namespace

void Wallet::UpdateMoney(const net::Currency& currency) const {
  if (Certainty::Current().IsOutdated()) return;
  for (const auto& balance : OwnBalances()) {
    if (balance->CurrencyId == currency.CurrencyId) balance->Amount = currency.Amount;
  }
  OnChanged(currency);
}

void Wallet::UpdateMoney(const Balances& currencies) const {
  if (!currencies) return;
  for (const auto& currency : currencies) {
    if (currency) UpdateMoney(*currency);
  }
}

void Wallet::Announce() const {
  UpdateMoney(OwnBalances());
}

int32_t Wallet::AmountOf(net::ZarnCurrency currencyId) const {
  for (const auto& balance : OwnBalances()) {
    if (balance->CurrencyId == currencyId) return balance->Amount;
  }
  return 0;
}

}  // namespace economy
