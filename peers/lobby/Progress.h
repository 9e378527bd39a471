#pragma once

#include "LobbyFeature.h"
#include "data/config/GameConfigModel.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/protocol/user/LevelUpRecords.h"

namespace peer {

// Adds experience and pays the rewards of the levels that are reached.
void GainExp(Profile& profile, int32_t exp);

// Credits the results of matches and informs players about new levels and tiers.
class Progress : public LobbyFeature {
 public:
  // Ranked matches before the first tier is shown.
  static int32_t PlacementMatches() { return data::GameConfigModel::I().RankCalibrateCount; }
  // Returns 0 until then.
  static int32_t ShownTierOf(const Profile& profile);

  // Raised when a player's hall has loaded, and after each reconnect in the hall.
  engine::Event<int32_t> OnListening;

  // Raised after the result has been credited.
  engine::Event<const net::UserEndMatchData&> OnMatchPlayed;

  explicit Progress(LobbyPeer& lobby);

  void Credit(const net::UserEndMatchData& result, bool isRanked);
  // Call it after a change of the account that is not the answer to a request. If the player is in
  // the hall, the game then asks for the account.
  void TellOfChange(int32_t userId);

 private:
  void AnnounceLevel(Player& player, const net::EmptyRequest& request);
};

}  // namespace peer
