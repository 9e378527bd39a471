#pragma once

#include "LobbyFeature.h"
#include "net/protocol/progression/MailRecords.h"

namespace peer {

// Keeps each account's mail until it is collected.
class Mailbox : public LobbyFeature {
 public:
  explicit Mailbox(LobbyPeer& lobby);

  // Gives the mail its id, and tells a player who is signed in.
  void Deliver(int32_t userId, Profile::Letter letter);

 private:
  net::MailGetResponse List(Player& player, const net::MailGetRequest& request);
  net::MailReadResponse Read(Player& player, const net::MailReadRequest& request);
};

}  // namespace peer
