/*
 * Ties a feature's client to the module that holds the connections: Init stores that module and,
 * in one overload, the feature's id, and SendData passes each record on under this id, so Init
 * must come first.
 */
#include "net/transport/ZarnUdpRakNetBaseClient.h"

#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace net {

void ZarnUdpRakNetBaseClient::Init(engine::Ref<ZarnUdpRakNetClientModule> module) {
  m_Module = module;
}

void ZarnUdpRakNetBaseClient::Init(engine::Ref<ZarnUdpRakNetClientModule> module,
                                   ZarnUdpRakNetSystemId systemId) {
  SystemId = systemId;
  m_Module = module;
}

void ZarnUdpRakNetBaseClient::SendData(ZarnUdpRakNetMessageId messageId,
                                       const ZarnIUdpRakNetMessage& record, int channel,
                                       Reliability reliability) {
  m_Module->Send({SystemId, messageId}, record, channel, reliability);
}

}  // namespace net
