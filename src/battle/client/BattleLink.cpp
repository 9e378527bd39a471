#include "battle/client/BattleLink.h"

#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetConstant.h"

namespace battle::client {

engine::Ref<net::ZarnUdpRakNetClientModule> ClientModule() {
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  return network ? network->GetModule<net::ZarnUdpRakNetClientModule>() : nullptr;
}

net::BattleAddress ServerAddress() {
  const auto& server = net::ZarnUdpRakNetConstant::NetworkAddress()[net::BattleChannel];
  return {server.Ip, engine::TryParseInt(server.AppSecret).value_or(0)};
}

void SetServerAddress(const net::BattleAddress& address, uint16_t port) {
  auto& server = net::ZarnUdpRakNetConstant::NetworkAddress()[net::BattleChannel];
  server.Ip = address.Host;
  server.AppSecret = std::to_string(address.Key);
  server.Port = port;
}

}  // namespace battle::client
