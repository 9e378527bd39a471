#pragma once

#include "engine/core/Component.h"
#include "net/transport/Message.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace net {

// One way of talking to other machines; lives on the network service's object.
class ZarnBaseNetModule : public engine::Component {
 protected:
  // The packet to send: two bytes of identity, then the record. Holds until the next one is made.
  const BitStream& Encode(const ZarnUdpRakNetId& id, const ZarnIUdpRakNetMessage& record);

  // Used again for every packet.
  BitStream m_CachedOutBitStream;
  BitStream m_CachedInBitStream;
};

}  // namespace net
