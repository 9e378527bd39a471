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

// Base of the kinds of connections. The component is on the network service's object.
class ZarnBaseNetModule : public engine::Component {
 public:
  virtual void Init(const Shared<ZarnNetworkConfig>& /*config*/) {}
  virtual void Shutdown() {}
  virtual void ApplicationFocus(bool /*hasFocus*/) {}
  // Called once a frame. Delivers everything that has arrived.
  virtual void UpdateModule() {}
  virtual bool IsConnected(int /*channel*/) { return false; }
  virtual void Disconnect(int /*channel*/) {}
  virtual void Redirect(int /*channel*/, const std::string& /*ip*/, uint16_t /*port*/,
                        int /*attempts*/, int /*millisecondsBetween*/,
                        engine::Callback<> /*success*/, engine::Callback<> /*failure*/) {}

 protected:
  // Creates the packet: two bytes for the ids, followed by the record. Valid until the next call.
  const BitStream& Encode(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record);
  // Reads the ids of a received message. Its record follows.
  ZarnUdpRakNetId ReadHead();
  // Logs the exception that was thrown while handling a message.
  void ReportFailure(const ZarnUdpRakNetId& id, const SystemAddress& sender);

  // Reused for every packet.
  BitStream m_CachedOutBitStream;
  BitStream m_CachedInBitStream;
  PacketLog m_PacketLog;
};

}  // namespace net
