#pragma once

#include "LobbyFeature.h"
#include "net/protocol/progression/MailRecords.h"

namespace peer {

// Puts a letter into an account's mailbox, and sets its id and dates. A player who is signed in is
// notified automatically. Letters from the school name texts of the table Localization, which the
// game shows in the player's language. The lines after a key are the values for its text.
void Post(Profile& profile, Profile::Letter letter);
// Whether the letter has expired. It can stay in the profile until the next one arrives.
bool IsOver(const Profile::Letter& letter);

// Keeps the mail of each account until it is collected or expires.
class Mailbox : public LobbyFeature {
 public:
  // Sends new accounts some pocket money.
  bool WelcomesNewcomers = false;

  explicit Mailbox(LobbyPeer& lobby);

  void Update() override;

 private:
  net::MailGetResponse List(Player& player, const net::MailGetRequest& request);
  net::MailReadResponse Read(Player& player, const net::MailReadRequest& request);
  void Welcome(Profile& profile);

  std::map<int32_t, int32_t> m_Told;  // the last letter about which each player was notified
};

}  // namespace peer
