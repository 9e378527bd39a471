#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "../GameServer.h"
#include "../login/Accounts.h"
#include "Player.h"
#include "Profile.h"
#include "engine/core/Event.h"
#include "net/protocol/authentication/AuthenticationRecords.h"

namespace peer {

class LobbyFeature;

// Stands in for the lobby server: lets players in who bring a token of the login server, one at a
// time for each account. Everything else is done by its features, one file each.
class LobbyPeer : public GameServer {
 public:
  // With a token: after a login, and after a move to another channel.
  engine::Event<Player&, net::LoginTokenResponse&> OnSignIn;
  // The connection has ended; the player is forgotten after the call.
  engine::Event<Player&> OnGone;
  // Features add what they know of an account.
  engine::Event<net::UserData&> OnDescribe;

  LobbyPeer(Accounts& accounts, Books& books, uint16_t port, std::string password);
  ~LobbyPeer() override;

  template <class Feature>
  Feature& Get() const;
  Accounts& GetAccounts() const { return m_Accounts; }
  Books& GetBooks() const { return m_Books; }
  // For changing. A new one for an account that has none yet.
  Profile& ProfileOf(int32_t userId) const;
  // For reading. Cheaper, since nobody looks for changes afterwards.
  const Profile& Read(int32_t userId) const;
  const std::map<int32_t, Profile>& Profiles() const;
  net::Shared<net::UserData> Describe(int32_t userId) const;

  std::map<int32_t, Player>& Players() { return m_Players; }
  // None for somebody who is not signed in.
  Player* Find(int32_t userId);
  // Without an address the player is an extra, who hears nothing.
  Player& Admit(int32_t userId, const Address& address = {});
  // Does nothing for somebody who is not signed in.
  void Tell(int32_t userId, MessageId id, const net::ZarnIUdpRakNetMessage& record);

  void Update() override;
  using GameServer::Later;

 private:
  friend class LobbyFeature;

  net::LoginTokenResponse LetIn(const net::LoginTokenRequest& request, const Address& address);
  // Throws a Refusal for a stranger.
  Player& PlayerAt(const Address& address);
  void SendAway(int32_t userId);
  void Forget(int32_t userId);
  void OnLeft(const Address& address) override;

  Accounts& m_Accounts;
  Books& m_Books;
  std::map<int32_t, Player> m_Players;
  std::unordered_map<Address, int32_t> m_UserIds;  // 0: about to leave
  std::vector<std::unique_ptr<LobbyFeature>> m_Features;
};

template <class Feature>
Feature& LobbyPeer::Get() const {
  for (const auto& feature : m_Features) {
    if (const auto found = dynamic_cast<Feature*>(feature.get())) return *found;
  }
  throw std::logic_error("the lobby has no such feature yet");
}

}  // namespace peer
