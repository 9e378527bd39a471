#pragma once

#include "LobbyFeature.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/protocol/user/LevelUpRecords.h"

namespace peer {

// Adds experience, and pays for the levels that it brings.
void GainExp(Profile& profile, int32_t exp);

// Credits what players bring home from a match, and tells them of new levels and tiers.
class Progress : public LobbyFeature {
 public:
  static constexpr int32_t PlacementMatches = 5;  // ranked ones, before a tier is shown

  // A game asks for its news when its hall has loaded, so the player now sees what is sent.
  engine::Event<int32_t> OnReadyForNews;

  // Everything else that it brings has been credited.
  engine::Event<const net::UserEndMatchData&> OnMatchPlayed;

  explicit Progress(LobbyPeer& lobby);

  void Credit(const net::UserEndMatchData& result, bool isRanked);

 private:
  void AnnounceLevel(Player& player, const net::EmptyRequest& request);
};

}  // namespace peer
