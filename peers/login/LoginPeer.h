#pragma once

#include <vector>

#include "../GameServer.h"
#include "Accounts.h"

namespace peer {

// Stands in for the login server. It signs players in, one after the other if there is a queue, and
// sends them on to the lobby.
class LoginPeer : public GameServer {
 public:
  LoginPeer(Accounts& accounts, Books& books, uint16_t lobbyPort, uint16_t port);

  void Update() override;

 private:
  // A player who wants to log in. The call signs the player in.
  struct Guest {
    Address Player;
    int Request = 0;  // its message id; the ids of the answer and of the notices follow it
    std::function<int32_t()> SignIn;
    int Place = 0;
  };

  // Registers one way to log in. The call returns the user id.
  template <class Request>
  void Offer(net::ZarnUdpRakNetMessageId id, std::function<int32_t(const Request&)> signIn);
  void Enter(Guest guest);
  void LetIn(const Guest& guest);
  void MoveUp();
  void TellPlace(const Guest& guest);
  void OnLeft(const Address& player) override;

  Accounts& m_Accounts;
  uint16_t m_LobbyPort;
  std::vector<Guest> m_Queue;
  double m_MovesUpAt = 0;
};

}  // namespace peer
