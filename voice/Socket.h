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

  // Looks a name up, which may take a while. None for an unknown host or port 0.
  static std::optional<Address> Find(const std::string& host, uint16_t port);
  bool operator==(const Address&) const = default;
};

// A UDP socket that never blocks. One that could not be opened sends and receives nothing.
class Socket {
 public:
  struct Datagram {
    Address From;
    std::span<const uint8_t> Bytes;
  };

  // Port 0 takes any free one, and address 0 listens on all interfaces.
  explicit Socket(Address local = {});
  ~Socket();
  Socket(const Socket&) = delete;

  uint16_t Port() const;
  void Send(Address to, std::span<const uint8_t> bytes) const;
  // None when nothing waits. A datagram that does not fit the buffer comes without its bytes.
  std::optional<Datagram> Receive(std::span<uint8_t> buffer) const;

 private:
  int m_Handle;
};

}  // namespace voice
