#pragma once

#include <cstdint>
#include <span>

#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"

namespace net {

// One end of real-time links.
class Peer {
 public:
  virtual ~Peer() = default;
  // To the target alone, or to every connected peer but the target. The bytes are copied.
  virtual void Send(std::span<const uint8_t> packet, Reliability reliability,
                    const SystemAddress& target, bool isBroadcast) = 0;
};

}  // namespace net
