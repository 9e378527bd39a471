/*
 * Gives a feature of the battle server its sending side: Init stores the module and, in one
 * overload, the feature's id, and the senders join that id to the message id and leave encoding
 * and delivery to the module. Init must therefore come before the first send. The table of user
 * addresses is separate, and the senders do not consult it.
 */
#include "net/transport/ZarnUdpRakNetBaseServer.h"

#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace net {

void ZarnUdpRakNetBaseServer::Init(engine::Ref<ZarnUdpRakNetServerModule> module) {
  m_ServerModule = module;
}

void ZarnUdpRakNetBaseServer::Init(engine::Ref<ZarnUdpRakNetServerModule> module,
                                   ZarnUdpRakNetSystemId systemId) {
  SystemId = systemId;
  m_ServerModule = module;
}

void ZarnUdpRakNetBaseServer::SendData(ZarnUdpRakNetMessageId messageId,
                                       const SystemAddress& address,
                                       const ZarnIUdpRakNetMessage& record,
                                       Reliability reliability) {
  // With false, the address is the recipient. BroadcastData passes true to the same overload,
  // which makes the address the one to leave out.
  m_ServerModule->Send({SystemId, messageId}, record, address, false, reliability);
}

void ZarnUdpRakNetBaseServer::SendData(ZarnUdpRakNetMessageId messageId,
                                       std::span<const SystemAddress> addresses,
                                       const ZarnIUdpRakNetMessage& record,
                                       Reliability reliability) {
  m_ServerModule->Send({SystemId, messageId}, record, addresses, reliability);
}

void ZarnUdpRakNetBaseServer::BroadcastData(ZarnUdpRakNetMessageId messageId,
                                            const SystemAddress& withoutAddress,
                                            const ZarnIUdpRakNetMessage& record,
                                            Reliability reliability) {
  m_ServerModule->Send({SystemId, messageId}, record, withoutAddress, true, reliability);
}

SystemAddress ZarnUdpRakNetBaseServer::GetAddressById(int userId) const {
  const auto found = m_UserAddress.find(userId);
  // The result is a copy, so a later UpdateUserAddress does not change it.
  return found == m_UserAddress.end() ? SystemAddress() : found->second;
}

}  // namespace net
