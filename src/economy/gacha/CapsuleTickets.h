#pragma once

#include <cstdint>

namespace economy {

// How many tickets of this item the player has in the backpack.
int32_t CountTickets(int32_t itemId);
void UseTickets(int32_t itemId, int32_t amount);

}  // namespace economy
