#include "net/transport/VornNetworkManager.h"

#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace net {

REGISTER_CLASS(VornNetworkManager, "Zarn.Vorn.Network.VornNetworkManager");

void VornNetworkManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornNetworkManager::Initialize() {
  if (m_ClientModule) return;
  m_ClientModule = engine::FindFirst<ZarnUdpRakNetClientModule>();
  m_ClientModule->OnConnectionLost.Add(this, &VornNetworkManager::Reconnect);
  m_ClientModule->OnDisconnectNotification.Add(this, &VornNetworkManager::ReportDisconnect);
  m_ClientModule->OnConnectFailed.Add(this, &VornNetworkManager::ReportFailure);
}

void VornNetworkManager::Reconnect(int channel) {
  if (!IsAutoReconnectEnabled) return;
  m_ClientModule->Connect(channel, MaxReconnectRetryCount, ZarnUdpRakNetConstant::ConnectionTimeOut,
                          nullptr, nullptr);
}

void VornNetworkManager::ReportFailure(int) {
  OnError(NetworkClientDisconnect);
}

void VornNetworkManager::ReportDisconnect(int channel) {
  // The program itself has disconnected.
  if (!m_ClientModule->GetAddress(channel)) return;
  switch (channel) {
    case 0:
      return OnError(NetworkCppServerDisconnect);
    case 1:
      return OnError(NetworkHeadlessServerDisconnect);
    default:
      engine::LogError("Not expected NetworkConnection value: " + std::to_string(channel));
      return OnError(NetworkClientDisconnect);
  }
}

}  // namespace net
