#pragma once

#include <unordered_map>

#include "../GameServer.h"
#include "../login/Accounts.h"
#include "net/protocol/authentication/AuthenticationRecords.h"

namespace peer {

// Stands in for the lobby server: lets players in who bring a token of the login server. Every
// account has a character, and one player at a time.
class LobbyPeer : public GameServer {
 public:
  LobbyPeer(Accounts& accounts, uint16_t port, std::string password);

 private:
  net::LoginTokenResponse LetIn(const net::LoginTokenRequest& request, const Address& player);
  net::BindSocialAccountResponse Link(const net::BindSocialAccountRequest& request,
                                      const Address& player);
  net::UnbindSocialAccountResponse Unlink(const net::UnbindSocialAccountRequest& request,
                                          const Address& player);

  int32_t UserAt(const Address& player) const;
  void SendAway(int32_t userId);
  net::Shared<net::UserData> Describe(int32_t userId) const;
  net::List<net::Shared<net::UserSocialLink>> LinksOf(int32_t userId) const;
  void OnLeft(const Address& player) override { m_Players.erase(player); }

  Accounts& m_Accounts;
  std::unordered_map<Address, int32_t> m_Players;  // 0: about to leave
};

}  // namespace peer
