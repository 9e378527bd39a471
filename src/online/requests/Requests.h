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

// The phone's connections; none in a program without the network service.
inline engine::Ref<net::ZarnUdpRakNetClientModule> ClientModule() {
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  return network ? network->GetModule<net::ZarnUdpRakNetClientModule>() : nullptr;
}

// ManagerOf<net::Room::Manager>(); none without the client module.
template <class Manager>
engine::Ref<Manager> ManagerOf() {
  const auto module = ClientModule();
  return module ? module->GetManager<Manager>() : nullptr;
}

// What the player reads about a refusal.
inline std::string ErrorTextOf(const net::EmptyResponse& response) {
  return data::ErrorMessageSystem::I().Get(response.Status());
}

}  // namespace online
