#pragma once

#include <cstdint>

namespace net {

// What the transport promises for one packet. Sequenced packets that a later one has overtaken are
// dropped.
enum class Reliability : uint8_t {
  Unreliable,
  UnreliableSequenced,
  Reliable,
  ReliableOrdered,
  ReliableSequenced,
};

enum class Priority : uint8_t { Immediate, High, Medium, Low };

}  // namespace net
