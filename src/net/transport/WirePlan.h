#pragma once

#include <vector>

#include "engine/reflect/ValueType.h"
#include "net/transport/Message.h"

namespace net {

// One member's way onto the wire.
struct WireStep {
  enum class Kind : uint8_t {
    Byte,
    Boolean,
    Short,
    Int,
    Float,
    String,
    Secret,
    Name,
    NameOrEmpty,
    Seconds,
    Hundredths,
    SignedHundredths,
    Flag,
    Record,
    List,
  };
  Kind What = Kind::Byte;
  uint8_t Bit = 0;  // Which bit a flag takes.
  bool IsLastFlag = false;
  bool IsArray = false;  // a list that tells empty from none
  bool IsNeverNone = false;
  Kind Element = Kind::Byte;  // What a list holds.
  uint32_t Offset = 0;
  const engine::Field* Member = nullptr;
};

// The wire layout of a record class, worked out once from its list.
const std::vector<WireStep>& WirePlanOf(const ZarnIUdpRakNetMessage& record);

}  // namespace net
