#pragma once

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Knows which players are in the hall of each channel.
class Presence : public LobbyFeature {
 public:
  // Raised before the answer is sent, so that features can add their part.
  engine::Event<Player&, net::JoinLobbyResponse&> OnJoin;
  // Raised when a player has closed the game.
  engine::Event<Player&> OnQuit;

  explicit Presence(LobbyPeer& lobby);

  // Both inform the other players of the channel.
  void Enter(Player& player);
  void Leave(Player& player);

 private:
  net::JoinLobbyResponse Join(Player& player, const net::JoinLobbyRequest& request);
  void Quit(Player& player, const net::EmptyRequest& request);
  static net::Shared<net::UserFullData> Place(const Player& player,
                                              net::Shared<net::UserData> account);
};

}  // namespace peer
