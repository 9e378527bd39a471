#pragma once

#include "LobbyFeature.h"
#include "net/protocol/progression/MailRecords.h"

namespace peer {

// Puts a letter into an account's mailbox, with an id and dates of its own. A player who is signed
// in is told by itself.
void Post(Profile& profile, Profile::Letter letter);

// Keeps each account's mail until it is collected or too old.
class Mailbox : public LobbyFeature {
 public:
  // Gives new accounts enough of everything to try each screen once.
  bool WelcomesNewcomers = false;

  explicit Mailbox(LobbyPeer& lobby);

  void Update() override;

 private:
  net::MailGetResponse List(Player& player, const net::MailGetRequest& request);
  net::MailReadResponse Read(Player& player, const net::MailReadRequest& request);
  void Welcome(Profile& profile);

  std::map<int32_t, int32_t> m_Told;  // The last letter that each player has been told of.
};

}  // namespace peer
