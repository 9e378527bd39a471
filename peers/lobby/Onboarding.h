#pragma once

#include "LobbyFeature.h"
#include "net/protocol/user/OnboardingRecords.h"

namespace peer {

// Keeps how far each player has come with being shown around. The tutorial is the first checkpoint.
class Onboarding : public LobbyFeature {
 public:
  // False: everybody counts as having done the tutorial.
  bool TeachesNewcomers = false;

  explicit Onboarding(LobbyPeer& lobby);

 private:
  net::OnboardingStepResponse Reach(Player& player, const net::OnboardingStepRequest& request);
};

}  // namespace peer
