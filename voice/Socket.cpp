#include "Socket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace voice {
namespace {

sockaddr_in ToSystem(Address address) {
  return {.sin_family = AF_INET, .sin_port = htons(address.Port), .sin_addr = {htonl(address.Ip)}};
}

Address FromSystem(const sockaddr_in& address) {
  return {ntohl(address.sin_addr.s_addr), ntohs(address.sin_port)};
}

sockaddr* Generic(sockaddr_in& address) {
  return reinterpret_cast<sockaddr*>(&address);
}

}  // namespace

std::optional<Address> Address::Find(const std::string& host, uint16_t port) {
  const addrinfo hints{.ai_family = AF_INET, .ai_socktype = SOCK_DGRAM};
  addrinfo* found = nullptr;
  if (port == 0 || getaddrinfo(host.c_str(), nullptr, &hints, &found) != 0) return {};
  const uint32_t ip = FromSystem(*reinterpret_cast<sockaddr_in*>(found->ai_addr)).Ip;
  freeaddrinfo(found);
  return Address{ip, port};
}

Socket::Socket(Address local)
    : m_Handle(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  sockaddr_in address = ToSystem(local);
  if (m_Handle < 0 || bind(m_Handle, Generic(address), sizeof address) == 0) return;
  close(m_Handle);
  m_Handle = -1;
}

Socket::~Socket() {
  if (m_Handle >= 0) close(m_Handle);
}

uint16_t Socket::Port() const {
  sockaddr_in address{};
  socklen_t size = sizeof address;
  getsockname(m_Handle, Generic(address), &size);
  return FromSystem(address).Port;
}

void Socket::Send(Address to, std::span<const uint8_t> bytes) const {
  sockaddr_in address = ToSystem(to);
  sendto(m_Handle, bytes.data(), bytes.size(), 0, Generic(address), sizeof address);
}

std::optional<Socket::Datagram> Socket::Receive(std::span<uint8_t> buffer) const {
  sockaddr_in from{};
  socklen_t size = sizeof from;
  const ssize_t length =
      recvfrom(m_Handle, buffer.data(), buffer.size(), MSG_TRUNC, Generic(from), &size);
  if (length < 0) return {};
  const bool fits = std::size_t(length) <= buffer.size();
  return Datagram{FromSystem(from), buffer.first(fits ? std::size_t(length) : 0)};
}

}  // namespace voice
