#pragma once

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Knows which players are in the hall of each channel.
class Presence : public LobbyFeature {
 public:
  // Raised before the answer is sent, so that features can add their part. After a login or a lost
  // connection, the player is not informed, and features tell the game everything that it may have
  // missed.
  engine::Event<Player&, net::JoinLobbyResponse&> OnJoin;
  // Raised when a player has left for good: the player has quit, or has neither reconnected nor
  // started the game anew in time. As long as a match would take the player, nothing is for good.
  engine::Event<int32_t> OnQuit;

  explicit Presence(LobbyPeer& lobby);

  // Both inform the other players of the channel.
  void Enter(Player& player);
  void Leave(Player& player);

  void Update() override;

 private:
  net::JoinLobbyResponse Join(Player& player, const net::JoinLobbyRequest& request);
  void Quit(Player& player, const net::EmptyRequest& request);
  void GiveUp(int32_t userId);
  static net::Shared<net::UserFullData> Place(const Player& player,
                                              net::Shared<net::UserData> account);

  std::map<int32_t, double> m_Awaited;  // for how many seconds each absent player can come back
};

}  // namespace peer
