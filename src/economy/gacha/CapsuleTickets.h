#pragma once

#include <cstdint>

namespace net {
struct UserGachaTicket;
}

namespace economy {

// What the next roll costs. Free rolls are used first.
int32_t PriceToPay(const net::UserGachaTicket& offer);
// How many tickets of this item the player has in the backpack.
int32_t CountTickets(int32_t itemId);
// Call it after each roll. It uses up a free roll or the tickets. The lobby's answer contains the
// balances, but not the tickets.
void NoteRoll(net::UserGachaTicket& offer);

}  // namespace economy
