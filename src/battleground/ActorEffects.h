#pragma once

#include <cstdint>
#include <string>

namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace net {
struct PickupCurrencyResponse;
}

namespace battleground {

// Plays an effect once on an actor. Ignored if there is no effect with this name.
void PlayEffectOn(battle::VornActorBase& actor, const std::string& name);

// The gesture, the effect and the sound of using an item.
void ShowItemUse(battle::VornActorCharacter& user, int32_t itemId);

// Spending changes the money as well, but it has the sound of the purchase.
void ShowMoneyCollected(const net::PickupCurrencyResponse& record);

// The sound that an item has of its own, if any, without a place.
void PlayItemSound(const std::string& assetPath);

}  // namespace battleground
