#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"

namespace battle {

// The characters of a player's party that are in the match, the player included, in the party's
// order. Empty for a player without a party.
std::vector<CharacterRef> PartyOf(const VornActorBase& player);

}  // namespace battle
