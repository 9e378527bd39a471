#pragma once

#include <cstdint>

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace data {
struct Equipment;
}  // namespace data

namespace battleground {

// Dresses a character for the class of another weapon, at the same place. The actor system then
// raises OnActorLoaded again.
void ChangeClass(battle::VornActorCharacter& actor, int32_t weaponId);

// The slots that the cart of the weapon's class adds to the backpack.
int CartSlotsOf(const data::Equipment& weapon);

}  // namespace battleground
