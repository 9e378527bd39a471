#pragma once

#include "framework/core/ZarnFramework.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace ui {

// Reliable and in order, through the client manager of one network system.
template <class SystemManager>
void SendToBattleServer(auto messageId, const auto& record) {
  const auto network = framework::ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
  const auto client = network->GetModule<net::ZarnUdpRakNetClientModule>();
  client->GetManager<SystemManager>()->SendData(messageId, record, net::BattleChannel);
}

}  // namespace ui
