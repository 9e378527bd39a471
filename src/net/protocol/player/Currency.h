/*
 * Defines the kinds of currency and a record for an amount of one kind, which starts as Empty with
 * 0.
 */
#pragma once

#include "net/transport/Message.h"

namespace net {

ENUM(ZarnCurrency, int32_t, Empty, Gildo, Coin, Crystal, Ticket);

struct Currency : ZarnIUdpRakNetMessage {
  ZarnCurrency CurrencyId = ZarnCurrency::Empty;
  int32_t Amount = 0;
  FIELDS(CurrencyId, Amount)
};

}  // namespace net
