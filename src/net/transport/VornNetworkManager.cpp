#include "net/transport/VornNetworkManager.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace net {

REGISTER_CLASS(VornNetworkManager, "Zarn.Vorn.Network.VornNetworkManager");

namespace {
constexpr float SecondsToRest = 1;  // before a server that has refused is asked again
}

void VornNetworkManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornNetworkManager::Initialize() {
  m_ClientModule = engine::FindFirst<ZarnUdpRakNetClientModule>();
  const auto watch = [this](engine::Event<int>& event, void (VornNetworkManager::*handler)(int)) {
    event.RemoveAll(this);
    event.Add(this, handler);
  };
  watch(m_ClientModule->OnConnectionLost, &VornNetworkManager::Reconnect);
  watch(m_ClientModule->OnConnectSuccess, &VornNetworkManager::Forget);
  watch(m_ClientModule->OnConnectFailed, &VornNetworkManager::Forget);
  watch(m_ClientModule->OnDisconnectNotification, &VornNetworkManager::ReportDisconnect);
  watch(m_ClientModule->OnUnattendedConnectFailed, &VornNetworkManager::ReportFailure);
}

bool VornNetworkManager::IsPlaying() const {
  return framework::IsStandalone() || m_ClientModule->IsConnected(BattleChannel);
}

bool VornNetworkManager::CanWait(int channel) const {
  return channel == LobbyChannel && (IsPlaying() || HasNextMatch());
}

// A channel that the program has given up has no address. The time in which the lobby must be found
// counts from the end of the match or offline mode.
void VornNetworkManager::OnUpdate() {
  std::erase_if(m_Lost, [this](int channel) { return !m_ClientModule->GetAddress(channel); });
  if (m_Lost.contains(LobbyChannel) && IsPlaying())
    m_ClientModule->Prolong(LobbyChannel, MaxReconnectRetryCount);
}

void VornNetworkManager::Reconnect(int channel) {
  if (!IsAutoReconnectEnabled && !CanWait(channel)) return ReportDisconnect(channel);
  m_Lost.insert(channel);
  m_ClientModule->Connect(channel, MaxReconnectRetryCount, ZarnUdpRakNetConstant::ConnectionTimeOut,
                          nullptr, nullptr);
}

bool VornNetworkManager::IsGivenUp(int channel) const {
  return channel != BattleChannel ||
         m_ClientModule->GetState(LobbyChannel) != ZarnNetworkConnectionState::CONNECTING;
}

void VornNetworkManager::ReportFailure(int channel) {
  // Goes on as long as somebody plays, but not on the way to a match, which may never begin.
  if (channel == LobbyChannel && IsPlaying()) {
    CallAfter(SecondsToRest, [=, this] {
      if (m_ClientModule->GetAddress(channel)) m_ClientModule->OnConnectionLost(channel);
    });
    return;
  }
  if (!IsGivenUp(channel)) return Reconnect(channel);
  if (channel == BattleChannel) return ReportLostMatch();
  // The player is led back to the start, so the match is no longer looked for.
  m_ClientModule->Disconnect(BattleChannel);
  OnError(NetworkClientDisconnect);
}

void VornNetworkManager::ReportLostMatch() {
  OnMatchLost ? OnMatchLost() : OnError(NetworkHeadlessServerDisconnect);
}

void VornNetworkManager::ReportDisconnect(int channel) {
  // The program has disconnected on purpose, so this is no error.
  if (!m_ClientModule->GetAddress(channel)) return;
  // The event, because others join the hall again after it.
  if (CanWait(channel)) return m_ClientModule->OnConnectionLost(channel);
  switch (channel) {
    case LobbyChannel:
      return OnError(NetworkCppServerDisconnect);
    case BattleChannel:
      return ReportLostMatch();
    default:
      engine::LogError("Not expected NetworkConnection value: " + std::to_string(channel));
      return OnError(NetworkClientDisconnect);
  }
}

}  // namespace net
