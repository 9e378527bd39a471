#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"

namespace battle {

// The characters of a player's party that are in the match, in the party's order and including the
// player. Empty for a player without a party.
std::vector<CharacterRef> PartyOf(const VornActorBase& player);

}  // namespace battle
