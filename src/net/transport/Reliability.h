#pragma once

#include <cstdint>

namespace net {

// What the transport promises for one packet. Sequenced packets that are overtaken are dropped.
enum class Reliability : uint8_t {
  Unreliable,
  UnreliableSequenced,
  Reliable,
  ReliableOrdered,
  ReliableSequenced,
};

}  // namespace net
