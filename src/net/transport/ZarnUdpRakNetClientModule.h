#pragma once

#include <memory>
#include <unordered_map>

#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"
#include "net/transport/ZarnBaseNetModule.h"

namespace net {

class Peer;

// The process's connections to servers, one for each channel.
class ZarnUdpRakNetClientModule : public ZarnBaseNetModule {
 public:
  ZarnUdpRakNetClientModule();
  ~ZarnUdpRakNetClientModule() override;

  void Send(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record, int channel,
            Reliability reliability);

 private:
  std::unique_ptr<Peer> m_RakNetClient;
  std::unordered_map<int, SystemAddress> m_ConnectionList;
};

}  // namespace net
