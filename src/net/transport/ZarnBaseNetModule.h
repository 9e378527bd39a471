#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "net/transport/Message.h"
#include "net/transport/PacketLog.h"
#include "net/transport/SystemAddress.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

class ZarnNetworkConfig;

// One way of talking to other machines; lives on the network service's object.
class ZarnBaseNetModule : public engine::Component {
 public:
  virtual void Init(const Shared<ZarnNetworkConfig>& /*config*/) {}
  virtual void Shutdown() {}
  virtual void ApplicationFocus(bool /*hasFocus*/) {}
  // Once a frame: hands on all that has arrived.
  virtual void UpdateModule() {}
  virtual bool IsConnected(int /*channel*/) { return false; }
  virtual void Disconnect(int /*channel*/) {}
  virtual void Redirect(int /*channel*/, const std::string& /*ip*/, uint16_t /*port*/,
                        int /*attempts*/, int /*millisecondsBetween*/,
                        engine::Callback<> /*success*/, engine::Callback<> /*failure*/) {}

 protected:
  // The packet to send: two bytes of identity, then the record. Holds until the next one is made.
  const BitStream& Encode(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record);
  // The identity of the message that has arrived; its body is next.
  ZarnUdpRakNetId ReadHead();
  // Reports the exception that a message has set off.
  void ReportFailure(const ZarnUdpRakNetId& id, const SystemAddress& sender);

  // Used again for every packet.
  BitStream m_CachedOutBitStream;
  BitStream m_CachedInBitStream;
  PacketLog m_PacketLog;
};

}  // namespace net
