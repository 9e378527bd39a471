#pragma once

#include <cstdint>
#include <string>

namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace battleground {

// Plays a one-time effect on an actor; nothing where there is no effect of that name.
void PlayEffectOn(battle::VornActorBase& actor, const std::string& name);

// The gesture, the effect and the sound of using an item.
void ShowItemUse(battle::VornActorCharacter& user, int32_t itemId);

void ShowMoneyCollected(battle::VornActorCharacter& collector);

}  // namespace battleground
