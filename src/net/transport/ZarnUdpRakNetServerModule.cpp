#include "net/transport/ZarnUdpRakNetServerModule.h"

#include "net/transport/Peer.h"

namespace net {

ZarnUdpRakNetServerModule::ZarnUdpRakNetServerModule() = default;
ZarnUdpRakNetServerModule::~ZarnUdpRakNetServerModule() = default;

void ZarnUdpRakNetServerModule::Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
                                     const SystemAddress& address, bool isBroadcast,
                                     Reliability reliability) {
  if (!m_RakNetServer) return;
  m_RakNetServer->Send(Encode(id, record).Bytes(), reliability, address, isBroadcast);
}

}  // namespace net
