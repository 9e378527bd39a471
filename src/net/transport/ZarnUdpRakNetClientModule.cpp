#include "net/transport/ZarnUdpRakNetClientModule.h"

#include "net/transport/Peer.h"

namespace net {

ZarnUdpRakNetClientModule::ZarnUdpRakNetClientModule() = default;
ZarnUdpRakNetClientModule::~ZarnUdpRakNetClientModule() = default;

void ZarnUdpRakNetClientModule::Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
                                     int channel, Reliability reliability) {
  const auto address = m_ConnectionList.find(channel);
  if (address == m_ConnectionList.end() || !m_RakNetClient) return;
  m_RakNetClient->Send(Encode(id, record).Bytes(), reliability, address->second, false);
}

}  // namespace net
