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

// Stands in for the lobby server. It accepts players who have a token of the login server, and only
// one connection for each account. Everything else is done by its features, each in its own file.
class LobbyPeer : public GameServer {
 public:
  // Raised when a player signs in with a token: after a login and after a change of the channel.
  engine::Event<Player&, net::LoginTokenResponse&> OnSignIn;
  // Raised whenever a player becomes known: before OnSignIn, and after a lost connection.
  engine::Event<int32_t> OnArrive;
  // Raised when a connection has ended. The player record is deleted after the call.
  engine::Event<Player&> OnGone;
  // Raised when an account is described, so that features can add their part.
  engine::Event<net::UserData&> OnDescribe;

  LobbyPeer(Accounts& accounts, Books& books, uint16_t port);
  ~LobbyPeer() override;

  template <class Feature>
  Feature& Get() const;
  Accounts& GetAccounts() const { return m_Accounts; }
  Books& GetBooks() const { return m_Books; }
  // Returns a profile for changing, and creates it if necessary.
  Profile& ProfileOf(int32_t userId) const;
  // Returns a profile for reading. This is cheaper, because it is not compared with the saved one
  // afterwards.
  const Profile& Read(int32_t userId) const;
  const std::map<int32_t, Profile>& Profiles() const;
  // Returns everything that the player's own game knows about the account.
  net::Shared<net::UserData> Describe(int32_t userId) const;
  // Returns what the games of other players show. Balances, for example, are missing.
  net::Shared<net::UserData> Introduce(int32_t userId) const;

  std::map<int32_t, Player>& Players() { return m_Players; }
  // None if the player is not signed in.
  Player* Find(int32_t userId);
  // Adds a player. Without an address it is an extra for tests, who receives no messages.
  Player& Admit(int32_t userId, const Address& address = {});
  // Does nothing if the player is not signed in.
  void Tell(int32_t userId, MessageId id, const net::ZarnIUdpRakNetMessage& record);

  void Update() override;
  using GameServer::CloseConnection;
  using GameServer::Later;

 private:
  friend class LobbyFeature;

  net::LoginTokenResponse LetIn(const net::LoginTokenRequest& request, const Address& address);
  // Throws a Refusal if nobody has signed in from this address.
  Player& PlayerAt(const Address& address);
  void SendAway(int32_t userId);
  void Forget(int32_t userId);
  void OnLeft(const Address& address) override;

  Accounts& m_Accounts;
  Books& m_Books;
  std::map<int32_t, Player> m_Players;
  std::unordered_map<Address, int32_t> m_UserIds;  // 0: the connection is about to be closed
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
