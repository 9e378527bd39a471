#pragma once

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Who stands in the hall of which channel.
class Presence : public LobbyFeature {
 public:
  // Before the answer goes out: features add what they know.
  engine::Event<Player&, net::JoinLobbyResponse&> OnJoin;
  // The player has closed the game.
  engine::Event<Player&> OnQuit;

  explicit Presence(LobbyPeer& lobby);

  // Both tell the others of the channel.
  void Enter(Player& player);
  void Leave(Player& player);

 private:
  net::JoinLobbyResponse Join(Player& player, const net::JoinLobbyRequest& request);
  void Quit(Player& player, const net::EmptyRequest& request);
  net::Shared<net::UserFullData> Describe(const Player& player) const;
};

}  // namespace peer
