#pragma once

#include <cstdint>

namespace net {

// Names a feature of the protocol, as the first byte of its packets does.
struct ZarnUdpRakNetSystemId {
  int32_t m_Value = 0;

  constexpr ZarnUdpRakNetSystemId() = default;
  constexpr ZarnUdpRakNetSystemId(int32_t value) : m_Value(value) {}
  constexpr uint8_t ToByte() const { return uint8_t(m_Value); }
  constexpr int32_t ToInt() const { return m_Value; }
  friend constexpr bool operator==(ZarnUdpRakNetSystemId, ZarnUdpRakNetSystemId) = default;

  // What a manager has until it sets its own.
  static const ZarnUdpRakNetSystemId Common;
};
inline constexpr ZarnUdpRakNetSystemId ZarnUdpRakNetSystemId::Common = 0;

// Names one kind of message within a feature.
struct ZarnUdpRakNetMessageId {
  int32_t m_Value;

  constexpr ZarnUdpRakNetMessageId(int32_t value) : m_Value(value) {}
  constexpr uint8_t ToByte() const { return uint8_t(m_Value); }
  constexpr int32_t ToInt() const { return m_Value; }
  friend constexpr bool operator==(ZarnUdpRakNetMessageId, ZarnUdpRakNetMessageId) = default;

  static const ZarnUdpRakNetMessageId CommonMessage;
};
inline constexpr ZarnUdpRakNetMessageId ZarnUdpRakNetMessageId::CommonMessage = 1;

// The two bytes at the head of a packet.
struct ZarnUdpRakNetId {
  ZarnUdpRakNetSystemId SystemId;
  ZarnUdpRakNetMessageId MessageId = ZarnUdpRakNetMessageId::CommonMessage;
};

}  // namespace net
