#include "Onboarding.h"

namespace peer {

LOBBY_FEATURE(Onboarding);

Onboarding::Onboarding(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::OnboardingSystem) {
  Serve(net::Onboarding::MessageId::OnboardingStepRequest, &Onboarding::Reach);
  lobby.OnSignIn.Add(this, [this](Player& player, net::LoginTokenResponse& response) {
    response.OnboardingIndex =
        std::max(m_Lobby.ProfileOf(player.UserId).OnboardingIndex, TeachesNewcomers ? 0 : 1);
  });
}

net::OnboardingStepResponse Onboarding::Reach(Player& player,
                                              const net::OnboardingStepRequest& request) {
  int32_t& index = m_Lobby.ProfileOf(player.UserId).OnboardingIndex;
  index = std::max(index, request.OnboardingStep);
  net::OnboardingStepResponse response;
  response.OnboardingStep = index;
  return response;
}

}  // namespace peer
