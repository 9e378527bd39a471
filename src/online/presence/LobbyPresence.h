#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"
#include "online/requests/Requests.h"

namespace net {
struct JoinLobbyResponse;
}

namespace online {

// Tells the lobby who is here, in every scene. The lobby does not know who has opened a connection
// until it gets a request, so this class sends one whenever a lost connection is restored. It also
// repeats what the lobby may not have heard.
class LobbyPresence : public framework::ZarnSingleton<LobbyPresence> {
 public:
  // The connection is restored and the hall is being joined again. OnAnswer follows.
  engine::Event<> OnReturned;
  // The hall is being joined, for whatever reason. OnAnswer follows.
  engine::Event<> OnJoining;
  // The lobby's answer to a join, which may be a refusal.
  engine::Event<const engine::Shared<net::JoinLobbyResponse>&> OnAnswer;

  void Init() override;
  // Call these two when the lobby has accepted the player's token, and when the player logs out or
  // goes to another lobby. A new account on another server can have the id of the last one.
  void SignIn(int32_t userId, bool isNewAccount = false);
  void SignOut() { m_IsSignedIn = m_IsLost = false; }
  // Joins the hall. From then on, the player also joins it again after a lost connection.
  void Join();
  // The player has left the hall for an offline mode, and the avatar stays there. Until the hall
  // has loaded again, nobody can invite the player, and the lobby keeps the news.
  void StepOut();
  // The player has closed the game, logs out, or is at the title again without a logout.
  void Leave();
  // Sends a request to the lobby that must not get lost, not even if the connection is broken. It
  // may arrive twice, also after a new login. It is therefore written anew each time, so that it
  // never contains an old token.
  template <class Manager, class Write>
  void Report(net::ZarnUdpRakNetMessageId id, Write write) {
    Report([id, write = std::move(write)] {
      if (const auto manager = ManagerOf<Manager>())
        manager->SendData(id, write(), net::LobbyChannel);
    });
  }

 private:
  struct Message {
    std::function<void()> Send;
    bool IsOlderThanJoin = false;  // the answer to the join shows that the message has arrived, too
  };

  void Report(std::function<void()> send);
  void Repeat() const;
  void OnConnectionLost(int channel);
  void OnConnectSuccess(int channel);
  void OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response);

  int32_t m_UserId = 0;
  std::vector<Message> m_Unconfirmed;
  bool m_IsSignedIn = false;
  bool m_IsInHall = false;
  bool m_IsLost = false;
};

}  // namespace online
