#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace voice {

// An IPv4 address and a port, both in the machine's byte order.
struct Address {
  uint32_t Ip = 0;
  uint16_t Port = 0;

  // Looks up a host name, which may take a while. None if the host is unknown or the port is 0.
  static std::optional<Address> Find(const std::string& host, uint16_t port);
  bool operator==(const Address&) const = default;
};

// A UDP socket that never blocks. If it could not be opened, it sends and receives nothing.
class Socket {
 public:
  struct Datagram {
    Address From;
    std::span<const uint8_t> Bytes;
  };

  // Port 0 takes any free one, and address 0 stands for all interfaces.
  explicit Socket(Address local = {});
  ~Socket();
  Socket(const Socket&) = delete;

  uint16_t Port() const;
  void Send(Address to, std::span<const uint8_t> bytes) const;
  // None if no datagram is waiting. If the buffer is too small for one, only its sender is
  // returned.
  std::optional<Datagram> Receive(std::span<uint8_t> buffer) const;

 private:
  int m_Handle;
};

}  // namespace voice
