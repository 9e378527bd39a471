#include "Onboarding.h"

#include "Capsules.h"
#include "Progress.h"
#include "data/config/GameConfigModel.h"

namespace peer {
namespace {

using data::GameConfigModel;

// Without the tour, the tutorial is the last checkpoint.
int32_t LastStep() {
  const GameConfigModel& config = GameConfigModel::I();
  return config.IsEnableOnboarding ? std::max(1, config.OnboardingCompleteStep) : 1;
}

}  // namespace

LOBBY_FEATURE(Onboarding);

Onboarding::Onboarding(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::OnboardingSystem) {
  Serve(net::Onboarding::MessageId::OnboardingStepRequest, &Onboarding::Reach);
  lobby.OnSignIn.Add(this, [this](Player& player, net::LoginTokenResponse& response) {
    int32_t& index = m_Lobby.ProfileOf(player.UserId).OnboardingIndex;
    if (!TeachesNewcomers) index = std::max(index, LastStep());
    CatchUp(player.UserId);
    response.OnboardingIndex = index;
  });
}

bool Onboarding::IsTeaching(int32_t userId) const {
  return TeachesNewcomers && IndexOf(userId) < LastStep();
}

void Onboarding::Start() {
  m_Lobby.Get<Progress>().OnMatchPlayed.Add(this, &Onboarding::OnMatchPlayed);
}

// A step of -1 only asks for the current progress.
net::OnboardingStepResponse Onboarding::Reach(Player& player,
                                              const net::OnboardingStepRequest& request) {
  CatchUp(player.UserId);
  int32_t& index = m_Lobby.ProfileOf(player.UserId).OnboardingIndex;
  index = std::max(index, std::min(request.OnboardingStep, LastStep()));
  net::OnboardingStepResponse response;
  response.OnboardingStep = index;
  return response;
}

// The game may have missed that the first capsule has been kept, or have ended before it could
// tell.
void Onboarding::CatchUp(int32_t userId) {
  int32_t& index = m_Lobby.ProfileOf(userId).OnboardingIndex;
  if (index == 1 && m_Lobby.GetBooks().Edit<CapsuleLuck>(userId).KeptUid != 0) ++index;
}

// In the same way, the report of the first match may be missing.
void Onboarding::OnMatchPlayed(const net::UserEndMatchData& result) {
  int32_t& index = m_Lobby.ProfileOf(result.UserId).OnboardingIndex;
  if (index == GameConfigModel::I().OnboardingMatchRewardStep) ++index;
}

}  // namespace peer
