#pragma once

#include <memory>

#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"
#include "net/transport/ZarnBaseNetModule.h"

namespace net {

class Peer;

// The battle server's listening end: players come, send and leave.
class ZarnUdpRakNetServerModule : public ZarnBaseNetModule {
 public:
  ZarnUdpRakNetServerModule();
  ~ZarnUdpRakNetServerModule() override;

  // To the address alone, or as a broadcast to every player but the one at the address.
  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record,
            const SystemAddress& address, bool isBroadcast, Reliability reliability);

 private:
  std::unique_ptr<Peer> m_RakNetServer;
};

}  // namespace net
