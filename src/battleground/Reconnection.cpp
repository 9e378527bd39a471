#include "battleground/Reconnection.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/client/BattleLink.h"
#include "battleground/MatchEntry.h"
#include "battleground/MatchState.h"
#include "engine/core/Time.h"
#include "framework/layers/ScreenSet.h"
#include "net/transport/Channels.h"
#include "net/transport/VornNetworkManager.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "ui/common/VornLayerReconnect.h"

namespace battleground {

using battle::client::ClientModule;

namespace {

constexpr double LongestSilence = 3;  // seconds

// A match needs only the battle server. After the result, only the lobby is left.
bool IsConnected() {
  return ClientModule()->IsConnected(MatchState::IsOver() ? net::LobbyChannel : net::BattleChannel);
}

}  // namespace

Reconnection::Reconnection(MatchEntry& entry) : m_Entry(entry) {
  net::ZarnUdpRakNetClientModule& client = *ClientModule();
  client.OnConnectionLost.Add(this, [this](int) { Check(); });
  client.OnConnectSuccess.Add(this, &Reconnection::OnReconnectSuccess);
  client.OnConnectFailed.Add(this, &Reconnection::OnReconnectFailed);
  entry.OnGameState.Add(this, [this](const auto&) { CloseReconnectScreen(); });
  // The first registration does not need the state of the game, and neither does an observer.
  entry.OnSetUp.Add(this, [this](const auto&) {
    if (!m_IsWaiting) CloseReconnectScreen();
  });
  entry.OnRejoined.Add(this, [this](const auto&) {
    m_HeardAt = 0;  // on a thin line, the long answer itself has delayed the next pulse
    if (battle::IsObserving()) CloseReconnectScreen();
  });
}

void Reconnection::AddScreens(framework::ScreenSet& screens) {
  screens.Add("Common/VornLayerReconnect", framework::Hidden, m_LayerReconnect);
}

void Reconnection::Check() {
  if (IsConnected()) return;
  m_IsWaiting = true;
  m_HeardAt = 0;
  OnLost();
  if (m_LayerReconnect) m_LayerReconnect->DialogShow();
}

void Reconnection::OnReconnectSuccess(int) {
  if (!m_IsWaiting || !IsConnected()) return;
  m_IsWaiting = false;
  MatchState::IsOver() ? CloseReconnectScreen() : m_Entry.SendRegisterRequest();
}

// VornNetworkManager informs the player and leads back to the start.
void Reconnection::OnReconnectFailed(int channel) {
  if (!net::VornNetworkManager::I().IsGivenUp(channel)) return;
  m_IsWaiting = false;
  if (m_LayerReconnect) m_LayerReconnect->DialogHide();
}

void Reconnection::OnPulse() {
  const double now = engine::Time::UnscaledNow();
  const double before = std::exchange(m_HeardAt, now);
  if (before > 0 && now - before > LongestSilence) m_Entry.SendRegisterRequest();
}

void Reconnection::CloseReconnectScreen() {
  if (m_LayerReconnect) m_LayerReconnect->DialogHide();
  OnRestored();
}

}  // namespace battleground
