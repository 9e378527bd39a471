/*
 * Asks the system's resolver for a host and turns its first IPv4 result into text.
 */
#include "engine/device/HostAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

namespace engine {

std::string FindHostAddress(const std::string& host) {
  addrinfo wanted{};
  wanted.ai_family = AF_INET;
  addrinfo* found = nullptr;
  if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return "";
  char text[INET_ADDRSTRLEN] = {};
  // The cast fits because only AF_INET results were asked for.
  const auto* address = reinterpret_cast<const sockaddr_in*>(found->ai_addr);
  inet_ntop(AF_INET, &address->sin_addr, text, sizeof(text));
  freeaddrinfo(found);
  return text;
}

}  // namespace engine
