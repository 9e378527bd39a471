#pragma once

#include <vector>

#include "engine/reflect/ValueType.h"
#include "net/transport/Message.h"

namespace net {

// How one member is written and read.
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
  uint8_t Bit = 0;  // bit of a flag
  bool IsLastFlag = false;
  bool IsArray = false;  // an empty list is not sent as none
  bool IsNeverNone = false;
  Kind Element = Kind::Byte;  // type of a list's elements
  uint32_t Offset = 0;
  const engine::Field* Member = nullptr;
};

// The layout of a record class. It is created once from its FIELDS.
const std::vector<WireStep>& WirePlanOf(const ZarnIUdpRakNetMessage& record);

}  // namespace net
