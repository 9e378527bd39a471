#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

namespace net {

// Where a peer is. A default one stands for nobody; a simulated player's has an index alone.
struct SystemAddress {
  static constexpr uint16_t NoIndex = 65535;

  uint32_t Ip = 0;  // 127.0.0.1 is 0x7F000001
  uint16_t Port = 0;
  // The connection's place in the listening peer, which is used again when the player has left.
  uint16_t systemIndex = NoIndex;

  // False where the text is no IPv4 address.
  static bool Parse(const std::string& ip, uint16_t port, SystemAddress& address);
  explicit operator bool() const { return IsReal() || systemIndex != NoIndex; }
  // Whether packets can be sent there.
  bool IsReal() const { return Port != 0; }
  // "127.0.0.1|7777", or without the port.
  std::string ToString(bool withPort = true) const;

  friend bool operator==(const SystemAddress& a, const SystemAddress& b) {
    return a.Ip == b.Ip && a.Port == b.Port && (a.IsReal() || a.systemIndex == b.systemIndex);
  }
};

}  // namespace net

template <>
struct std::hash<net::SystemAddress> {
  std::size_t operator()(const net::SystemAddress& address) const {
    const uint16_t low = address.IsReal() ? address.Port : address.systemIndex;
    return std::hash<uint64_t>()(uint64_t(address.Ip) << 16 | low);
  }
};
