#pragma once

#include <cstdint>
#include <string>

namespace hall {

// Functions for both entering and resuming a match.

// The address can contain the key to the player's place (net::BattleAddress).
void SetBattleAddress(const std::string& ip, uint16_t port);
// Changes to the battle client as a player or an observer. The connection to the battle server must
// exist. The game id is shown in the corner of the screen.
void OpenBattleLayer(const std::string& gameId);
// Closes the connection, because the match does not take the player.
void GiveUpBattle();

}  // namespace hall
