#pragma once

#include <cstdint>
#include <string>

namespace hall {

// What the hand-off and the resuming of a match have in common.

void SetBattleAddress(const std::string& ip, uint16_t port);
// Changes to the battle client, as player or observer, which registers over the connection that
// stands. The game id is what the corner of the screen then shows.
void OpenBattleLayer(const std::string& gameId);
// Ends the connection, and forgets the way back into the match.
void GiveUpBattle();

}  // namespace hall
