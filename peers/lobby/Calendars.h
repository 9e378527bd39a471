#pragma once

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {

// Keeps the login calendars, and pays each of their rewards once.
class Calendars : public LobbyFeature {
 public:
  // False: nobody has any, so the games open none over their hall.
  bool IsOpen = false;

  explicit Calendars(LobbyPeer& lobby);

  void Start() override;

 private:
  using Dailies = net::List<net::Shared<net::UserDaily>>;

  net::UserGetDailyLoginResponse List(Player& player, const net::EmptyRequest& request);
  net::ClaimDailyRewardResponse Claim(Player& player, const net::ClaimDailyRewardRequest& request);
  Dailies ListOf(Profile& profile) const;
};

}  // namespace peer
