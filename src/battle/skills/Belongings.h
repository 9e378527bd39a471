#pragma once

#include <cstdint>

#include "engine/reflect/Shared.h"

namespace net {
struct InventoryData;
}

namespace battle {

class VornActorBase;

// None for a monster and for a null actor.
engine::Shared<net::InventoryData> InventoryOf(VornActorBase* actor);
// The units in backpack and cart; 0 without an inventory.
int32_t CountItems(VornActorBase& actor);
// Asks the battle server to pay a player; a negative amount takes money away.
void GiveMoney(int32_t userId, int32_t amount);

}  // namespace battle
