#pragma once

#include <cstdint>

namespace net {

// The delivery guarantee for a packet. Sequenced packets are dropped if a later one has already
// arrived.
enum class Reliability : uint8_t {
  Unreliable,
  UnreliableSequenced,
  Reliable,
  ReliableOrdered,
  ReliableSequenced,
};

enum class Priority : uint8_t { Immediate, High, Medium, Low };

}  // namespace net
