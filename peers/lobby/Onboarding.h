#pragma once

#include "LobbyFeature.h"
#include "net/protocol/user/OnboardingRecords.h"

namespace net {
struct UserEndMatchData;
}

namespace peer {

// Keeps how far each player has come with being shown around: the tutorial is the first checkpoint,
// and those of the tour follow. What the tour needs are the rewards of its stages.
class Onboarding : public LobbyFeature {
 public:
  // False: everybody who signs in has seen it all.
  bool TeachesNewcomers = false;

  explicit Onboarding(LobbyPeer& lobby);

  // The last checkpoint that the player has reached.
  int32_t IndexOf(int32_t userId) const { return m_Lobby.Read(userId).OnboardingIndex; }

  void Start() override;

 private:
  net::OnboardingStepResponse Reach(Player& player, const net::OnboardingStepRequest& request);
  void CatchUp(int32_t userId);
  void OnMatchPlayed(const net::UserEndMatchData& result);
};

}  // namespace peer
