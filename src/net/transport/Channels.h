#pragma once

namespace net {

// The places in the lists of ZarnNetworkConfig. Those of the client:
constexpr int LobbyChannel = 0;
constexpr int BattleChannel = 1;
constexpr int LoginChannel = 3;
// Those of the battle server:
constexpr int PlayersChannel = 0;
constexpr int SupervisorChannel = 2;

}  // namespace net
