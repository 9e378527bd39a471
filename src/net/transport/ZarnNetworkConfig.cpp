/*
 * Registers the network configuration for reflection, and selects the server's or the client's
 * list by the role of the program.
 */
#include "net/transport/ZarnNetworkConfig.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace net {

REGISTER_RECORD(ZarnNetworkInformation);
REGISTER_CLASS(ZarnNetworkConfig, "Zarn.Core.Network.ZarnNetworkConfig");

const engine::List<ZarnNetworkInformation>& ZarnNetworkConfig::NetworkList() const {
  return framework::IsServer() ? NetworkListServer : NetworkListClient;
}

}  // namespace net
