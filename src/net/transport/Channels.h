#pragma once

namespace net {

// The indexes in the lists of ZarnNetworkConfig. For the client:
constexpr int LobbyChannel = 0;
constexpr int BattleChannel = 1;
constexpr int LoginChannel = 3;
// For the battle server:
constexpr int PlayersChannel = 0;
constexpr int SupervisorChannel = 2;

}  // namespace net
