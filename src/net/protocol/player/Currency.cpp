/*
 * Registers Currency, which pairs a kind of money with an amount.
 */
#include "net/protocol/player/Currency.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(Currency);

}  // namespace net
