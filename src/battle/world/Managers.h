#pragma once

#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle {

// A feature's network manager, from the server module or the client module, depending on the
// manager's class. None if this process does not have that module.
template <class Manager>
engine::Ref<Manager> FindManager() {
  using Module = std::conditional_t<std::is_base_of_v<net::ZarnUdpRakNetBaseServer, Manager>,
                                    net::ZarnUdpRakNetServerModule, net::ZarnUdpRakNetClientModule>;
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  const engine::Ref<Module> module = network ? network->template GetModule<Module>() : nullptr;
  return module ? module->template GetManager<Manager>() : nullptr;
}

}  // namespace battle
