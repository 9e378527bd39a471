#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

namespace net {

// The address of a peer. The default value means nobody. A simulated player has only an index.
struct SystemAddress {
  static constexpr uint16_t NoIndex = 65535;

  uint32_t Ip = 0;  // for example, 127.0.0.1 is 0x7F000001
  uint16_t Port = 0;
  // The index of the connection in the peer that accepted it. It is reused after the connection has
  // ended.
  uint16_t systemIndex = NoIndex;

  // False if the text is not an IPv4 address.
  static bool Parse(const std::string& ip, uint16_t port, SystemAddress& address);
  explicit operator bool() const { return IsReal() || systemIndex != NoIndex; }
  // False for nobody and for simulated players.
  bool IsReal() const { return Port != 0; }
  // For example "127.0.0.1|7777", or without the port.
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
