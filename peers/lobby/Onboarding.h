#pragma once

#include "LobbyFeature.h"
#include "net/protocol/user/OnboardingRecords.h"

namespace net {
struct UserEndMatchData;
}

namespace peer {

// Stores how far each player has come in the introduction to the game. The first checkpoint is the
// tutorial, and the others belong to the tour of the hall. The items that the tour needs are the
// rewards of its stages.
class Onboarding : public LobbyFeature {
 public:
  // If false, every player has completed the introduction.
  bool TeachesNewcomers = false;

  explicit Onboarding(LobbyPeer& lobby);

  // Returns the last checkpoint that the player has reached.
  int32_t IndexOf(int32_t userId) const { return m_Lobby.Read(userId).OnboardingIndex; }

  // Whether the tutorial or the tour keeps the player from everything else.
  bool IsTeaching(int32_t userId) const;

  void Start() override;

 private:
  net::OnboardingStepResponse Reach(Player& player, const net::OnboardingStepRequest& request);
  void CatchUp(int32_t userId);
  void OnMatchPlayed(const net::UserEndMatchData& result);
};

}  // namespace peer
