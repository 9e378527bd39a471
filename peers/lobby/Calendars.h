#pragma once

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {

// Manages the login calendars and pays each of their rewards once.
class Calendars : public LobbyFeature {
 public:
  // If false, players have no calendars, so the game opens none in the hall.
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
