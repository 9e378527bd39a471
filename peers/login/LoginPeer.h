#pragma once

#include <vector>

#include "../GameServer.h"
#include "Accounts.h"

namespace peer {

// Stands in for the login server: signs players in, one after the other where there is a queue, and
// sends them on to the lobby.
class LoginPeer : public GameServer {
 public:
  LoginPeer(Accounts& accounts, uint16_t lobbyPort, uint16_t port, std::string password);

  void Update() override;

 private:
  // One who wants in. The call signs him in.
  struct Guest {
    Address Player;
    net::ZarnUdpRakNetMessageId Response;
    std::function<int32_t()> SignIn;
    int Place = 0;
  };

  template <class Request>
  void Serve(net::ZarnUdpRakNetMessageId request, net::ZarnUdpRakNetMessageId response,
             std::function<int32_t(const Request&)> signIn);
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
