#include "battle/client/BattleLink.h"

#include "framework/core/ZarnFramework.h"
#include "net/transport/ZarnNetworkSystem.h"

namespace battle::client {

engine::Ref<net::ZarnUdpRakNetClientModule> ClientModule() {
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  return network ? network->GetModule<net::ZarnUdpRakNetClientModule>() : nullptr;
}

}  // namespace battle::client
