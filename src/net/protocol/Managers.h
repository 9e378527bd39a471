#pragma once

#include <type_traits>

#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace net {

// Returns a network module, or none in a program without it.
template <class Module>
engine::Ref<Module> FindModule() {
  const auto network = framework::ZarnFramework::GetSystem<ZarnNetworkSystem>();
  return network ? network->template GetModule<Module>() : nullptr;
}
inline engine::Ref<ZarnUdpRakNetClientModule> ClientModule() {
  return FindModule<ZarnUdpRakNetClientModule>();
}

// Returns the manager of a feature, such as net::Room::Manager, or none without its module.
template <class Manager>
engine::Ref<Manager> ManagerOf() {
  const auto module =
      FindModule<std::conditional_t<std::is_base_of_v<ZarnUdpRakNetBaseServer, Manager>,
                                    ZarnUdpRakNetServerModule, ZarnUdpRakNetClientModule>>();
  return module ? module->template GetManager<Manager>() : nullptr;
}

}  // namespace net
