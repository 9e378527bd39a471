#pragma once

#include <string>

#include "data/localize/ErrorMessageSystem.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace online {

// Returns the client's network module, or none in a program without the network service.
inline engine::Ref<net::ZarnUdpRakNetClientModule> ClientModule() {
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  return network ? network->GetModule<net::ZarnUdpRakNetClientModule>() : nullptr;
}

// Returns a manager such as net::Room::Manager, or none without the client module.
template <class Manager>
engine::Ref<Manager> ManagerOf() {
  const auto module = ClientModule();
  return module ? module->GetManager<Manager>() : nullptr;
}

// Returns the localised message for a refused request.
inline std::string ErrorTextOf(const net::EmptyResponse& response) {
  return data::ErrorMessageSystem::I().Get(response.Status());
}

}  // namespace online
