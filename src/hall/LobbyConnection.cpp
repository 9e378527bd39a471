/*
 * Asks to join the lobby and turns the answer into a stored account or a fatal error. The reason
 * of the latest request is kept until the answer comes, because it decides whether a refusal
 * matters and is passed on with OnJoined. The guard knows whether somebody waits for an answer,
 * and Certainty whether one is still expected. The reconnect screen covers the hall meanwhile.
 */
#include "hall/LobbyConnection.h"

#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "economy/AccountGuard.h"
#include "framework/layers/ScreenSet.h"
#include "hall/BusyIndicator.h"
#include "hall/HallMessages.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/presence/LobbyPresence.h"
#include "online/requests/Requests.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"

namespace hall {
namespace {

using Ids = net::Lobby::MessageId;

framework::OperationEvent& LogoutOperations() {
  return online::VornAuthenticationManager::I().OnLogoutOrDisconnected;
}

}  // namespace

LobbyConnection::LobbyConnection(HallMessages& messages, BusyIndicator& busy)
    : m_Messages(messages) {
  busy.Watch(m_OnBusy);
  m_OnTimeOut.Add(this, [this](const std::string& message) {
    if (IsConnected()) Fail(message);  // otherwise, it joins again after the reconnect
  });
  online::LobbyPresence::I().OnAnswer.Add(this, &LobbyConnection::OnJoinLobbyResponse);
  // LobbyPresence has already joined again here, so only the waiting begins; JoinLobbyRequest
  // would send a second request.
  online::LobbyPresence::I().OnReturned.Add(this, [this] { AwaitAnswer(JoinReason::Reconnect); });
  online::ClientModule()->OnConnectionLost.Add(this, [this](int channel) {
    if (channel == net::LobbyChannel) ShowReconnectScreen(true);
  });
  online::ClientModule()->OnConnectSuccess.Add(this, [this](int) {
    // While a join is unanswered, the connection alone is not enough, and OnJoinLobbyResponse or
    // Fail hides the screen later.
    if (IsConnected() && !m_Guard.IsWaiting(Ids::JoinLobbyRequest)) ShowReconnectScreen(false);
  });
  m_LogoutOperation = LogoutOperations().Add([self = engine::Ref(this)](const auto& done) {
    if (self) self->OnLobbyDisconnected();
    // Called even if this object is gone, so that the logout is not held up.
    done();
  });
}

void LobbyConnection::Stop() {
  // The handle is emptied as it is used, so a second call does nothing, and neither does a call
  // after a logout, which has reset it.
  if (m_LogoutOperation) LogoutOperations().Remove(*std::exchange(m_LogoutOperation, {}));
}

void LobbyConnection::AddScreens(framework::ScreenSet& screens) {
  screens.Add("Common/VornLayerReconnect", framework::Hidden, m_LayerReconnect);
}

bool LobbyConnection::IsConnected() const {
  return online::ClientModule()->IsConnected(net::LobbyChannel);
}

void LobbyConnection::JoinLobbyRequest(JoinReason reason) {
  online::LobbyPresence::I().Join();
  AwaitAnswer(reason);
}

void LobbyConnection::AwaitAnswer(JoinReason reason) {
  m_Reason = reason;
  economy::Certainty::Current().OnAsked();
  // The other reasons have a loading screen of their own, so no busy sign is needed.
  reason == JoinReason::ChannelMove ? m_Guard.Begin(Ids::JoinLobbyRequest)
                                    : m_Guard.BeginQuietly(Ids::JoinLobbyRequest);
}

void LobbyConnection::Check() {
  // A join that is being waited for brings the same answer, and going on would replace its reason
  // with Check.
  if (!IsConnected() || m_Guard.IsWaiting(Ids::JoinLobbyRequest)) return;
  // The guard is not started, so this question shows no busy sign and cannot time out.
  m_Reason = JoinReason::Check;
  economy::Certainty::Current().OnAsked();
  online::LobbyPresence::I().Join();
}

void LobbyConnection::JoinAgain() {
  if (m_Guard.IsWaiting(Ids::JoinLobbyRequest)) return;
  ShowReconnectScreen(true);
  // Uses the same reason as Check but starts the guard, so here a refusal or a time-out does end
  // in Fail.
  JoinLobbyRequest(JoinReason::Check);
}

void LobbyConnection::OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response) {
  // An answer to an earlier question would replace the inventory with an older one.
  if (!economy::Certainty::Current().IsAsked() && m_Reason == JoinReason::Check) return;
  // End comes first so that the guard is released whatever the reason. After Check it has nothing
  // to end, so a refusal is ignored; after JoinAgain it has, so the same refusal reaches the
  // player.
  const bool isAwaited = m_Guard.End(Ids::JoinLobbyRequest) || m_Reason != JoinReason::Check;
  if (!response->Success || !response->FullData || !response->FullData->Data) {
    return isAwaited ? Fail(online::ErrorTextOf(*response)) : void();
  }
  ShowReconnectScreen(false);
  m_Messages.CloseError(m_ErrorId);
  social::OngoingMatch::ForgetLast();
  m_LobbyResponse = response;
  // The cache must be filled before OnJoined, whose handlers rely on it.
  Remember(*response);
  OnJoined(m_Reason);
}

void LobbyConnection::Remember(const net::JoinLobbyResponse& response) {
  data::VornUserCache& cache = *data::UserCache();
  const engine::Shared<net::UserData>& self = response.FullData->Data;
  cache.SetCurrentCharacterFullData(response.FullData);
  cache.SetUserId(self->UserId);
  cache.UserDataDict.Set(self->UserId, self);
  // An answer without a link leaves the cached one in place.
  if (self->SocialLink) cache.SocialLink = self->SocialLink;
}

void LobbyConnection::Fail(const std::string& message) {
  ShowReconnectScreen(false);
  // Replaces the panel of an earlier failure, so repeated failures do not pile up.
  m_Messages.CloseError(m_ErrorId);
  m_ErrorId = m_Messages.ShowFatalError(message);
}

void LobbyConnection::OnLobbyDisconnected() {
  m_LogoutOperation.reset();
  online::ClientModule()->Disconnect(net::LobbyChannel);
  framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>()->Reset();
  social::PartySetupManager::I().SetFindMatchState(social::FindMatchState::Idle);
}

void LobbyConnection::ShowReconnectScreen(bool isShown) const {
  if (!m_LayerReconnect) return;
  if (isShown) {
    m_LayerReconnect->DialogShow();
  } else if (IsConnected()) {
    m_LayerReconnect->DialogHide();
  }
}

}  // namespace hall
