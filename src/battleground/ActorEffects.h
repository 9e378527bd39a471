#pragma once

#include <cstdint>
#include <string>

namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace battleground {

// Plays an effect once on an actor. Ignored if there is no effect with this name.
void PlayEffectOn(battle::VornActorBase& actor, const std::string& name);

// The gesture, the effect and the sound of using an item.
void ShowItemUse(battle::VornActorCharacter& user, int32_t itemId);

void ShowMoneyCollected(battle::VornActorCharacter& collector);

}  // namespace battleground
