/*
 * Keeps the balances in the cached account record and tells listeners about changes. Reads and
 * writes both go through BalanceOf, which adds a missing currency with its default amount, so even
 * AmountOf can extend the list. The account record must be loaded before any balance is read or
 * stored.
 */
#include "economy/Wallet.h"

#include <algorithm>

#include "data/cache/VornUserCache.h"
#include "economy/AccountGuard.h"

namespace economy {
namespace {

using Balances = engine::List<engine::Shared<net::Currency>>;

// The account's balance. It is 0 if the lobby has not listed it.
net::Currency& BalanceOf(net::ZarnCurrency currencyId) {
  Balances& balances = data::UserCache()->CurrentCharacterFullData()->Data->Currencies;
  if (!balances) balances = Balances::New();
  const auto known = std::ranges::find(balances, currencyId, &net::Currency::CurrencyId);
  if (known != balances.end()) return **known;
  const auto added = engine::New<net::Currency>();
  added->CurrencyId = currencyId;
  balances.Add(added);
  return *added;
}

}  // namespace

void Wallet::UpdateMoney(const net::Currency& currency) const {
  // The inventory that overtook this answer is newer, so an old balance must neither be stored nor
  // announced.
  if (Certainty::Current().IsOutdated()) return;
  BalanceOf(currency.CurrencyId).Amount = currency.Amount;
  // Raised after storing, so that a listener that calls AmountOf gets the new amount.
  OnChanged(currency);
}

void Wallet::UpdateMoney(const Balances& currencies) const {
  if (!currencies) return;
  for (const auto& currency : currencies) {
    // Each entry raises its own event, and one that is none does not stop the rest.
    if (currency) UpdateMoney(*currency);
  }
}

void Wallet::Announce() const {
  using enum net::ZarnCurrency;
  for (const auto currencyId : {Coin, Crystal, Ticket}) OnChanged(BalanceOf(currencyId));
}

int32_t Wallet::AmountOf(net::ZarnCurrency currencyId) const {
  return BalanceOf(currencyId).Amount;
}

}  // namespace economy
