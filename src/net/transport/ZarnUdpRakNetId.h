#pragma once

#include <cstdint>

namespace net {

// Identifies a feature of the protocol in the first byte of its packets.
struct ZarnUdpRakNetSystemId {
  int32_t m_Value = 0;

  constexpr ZarnUdpRakNetSystemId() = default;
  constexpr ZarnUdpRakNetSystemId(int32_t value) : m_Value(value) {}
  constexpr uint8_t ToByte() const { return uint8_t(m_Value); }
  constexpr int32_t ToInt() const { return m_Value; }
  friend constexpr bool operator==(ZarnUdpRakNetSystemId, ZarnUdpRakNetSystemId) = default;

  // The value of a manager that has not set its own.
  static const ZarnUdpRakNetSystemId Common;
};
inline constexpr ZarnUdpRakNetSystemId ZarnUdpRakNetSystemId::Common = 0;

// Identifies a kind of message within a feature.
struct ZarnUdpRakNetMessageId {
  int32_t m_Value;

  constexpr ZarnUdpRakNetMessageId(int32_t value) : m_Value(value) {}
  constexpr uint8_t ToByte() const { return uint8_t(m_Value); }
  constexpr int32_t ToInt() const { return m_Value; }
  friend constexpr bool operator==(ZarnUdpRakNetMessageId, ZarnUdpRakNetMessageId) = default;

  static const ZarnUdpRakNetMessageId CommonMessage;
};
inline constexpr ZarnUdpRakNetMessageId ZarnUdpRakNetMessageId::CommonMessage = 1;

// The first two bytes of a packet.
struct ZarnUdpRakNetId {
  ZarnUdpRakNetSystemId SystemId;
  ZarnUdpRakNetMessageId MessageId = ZarnUdpRakNetMessageId::CommonMessage;
};

}  // namespace net
