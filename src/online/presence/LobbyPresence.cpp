#include "online/presence/LobbyPresence.h"

#include <utility>

#include "engine/reflect/Describe.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/user/OnboardingRecords.h"
#include "online/requests/RequestGuard.h"

namespace online {

REGISTER_CLASS(LobbyPresence, "Zarn.Vorn.Presence.LobbyPresence");

void LobbyPresence::Init() {
  GetObject().KeepAcrossScenes();
  const auto connections = ClientModule();
  if (!connections) return;
  connections->OnConnectionLost.Add(this, &LobbyPresence::OnConnectionLost);
  connections->OnConnectSuccess.Add(this, &LobbyPresence::OnConnectSuccess);
  connections->OnConnectFailed.Add(this, [this](int channel) {
    if (channel == net::LobbyChannel) m_IsLost = false;
  });
  ManagerOf<net::Lobby::Manager>()->SetCallBack(net::Lobby::MessageId::JoinLobbyResponse, this,
                                                &LobbyPresence::OnJoinLobbyResponse);
}

void LobbyPresence::SignIn(int32_t userId, bool isNewAccount) {
  if (std::exchange(m_UserId, userId) != userId || isNewAccount) m_Unconfirmed.clear();
  m_IsSignedIn = true;
  m_IsInHall = m_IsLost = false;
  Repeat();
}

void LobbyPresence::Join() {
  m_IsInHall = true;
  for (Message& message : m_Unconfirmed) message.IsOlderThanJoin = true;
  ManagerOf<net::Lobby::Manager>()->SendData(net::Lobby::MessageId::JoinLobbyRequest,
                                             net::JoinLobbyRequest(), net::LobbyChannel);
  OnJoining();
}

void LobbyPresence::StepOut() {
  // For the lobby, whoever joins has yet to load the hall.
  if (m_IsInHall && IsConnected(net::LobbyChannel)) Join();
}

void LobbyPresence::Leave() {
  m_IsInHall = false;
  if (!IsConnected(net::LobbyChannel)) return;
  ManagerOf<net::Lobby::Manager>()->SendData(net::Lobby::MessageId::LeaveLobbyRequest,
                                             net::EmptyRequest(), net::LobbyChannel);
}

void LobbyPresence::Report(std::function<void()> send) {
  m_Unconfirmed.push_back({send});
  send();
}

void LobbyPresence::Repeat() const {
  for (const Message& message : m_Unconfirmed) message.Send();
}

void LobbyPresence::OnConnectionLost(int channel) {
  if (channel != net::LobbyChannel) return;
  m_IsLost = m_IsSignedIn;
  for (Message& message : m_Unconfirmed) message.IsOlderThanJoin = false;
}

void LobbyPresence::OnConnectSuccess(int channel) {
  if (channel != net::LobbyChannel || !std::exchange(m_IsLost, false)) return;
  Repeat();
  if (m_IsInHall) {
    Join();
    return OnReturned();
  }
  // Asks for the player's progress, because a join would show the player's avatar in the hall.
  net::OnboardingStepRequest question;
  question.OnboardingStep = -1;
  ManagerOf<net::Onboarding::Manager>()->SendData(net::Onboarding::MessageId::OnboardingStepRequest,
                                                  question, net::LobbyChannel);
}

void LobbyPresence::OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response) {
  if (response->Success)
    std::erase_if(m_Unconfirmed, [](const Message& message) { return message.IsOlderThanJoin; });
  OnAnswer(response);
}

}  // namespace online
