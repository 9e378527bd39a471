/*
 * Converts IPv4 addresses between dotted text and a number in host byte order.
 */
#include "net/transport/SystemAddress.h"

#include <arpa/inet.h>

namespace net {

bool SystemAddress::Parse(const std::string& ip, uint16_t port, SystemAddress& address) {
  in_addr bytes{};
  if (inet_pton(AF_INET, ip.c_str(), &bytes) != 1) return false;
  // Reached only for valid text, so a failure leaves the address unchanged. Success resets its
  // index to NoIndex.
  address = {ntohl(bytes.s_addr), port};
  return true;
}

std::string SystemAddress::ToString(bool withPort) const {
  std::string text;
  for (int shift = 24; shift >= 0; shift -= 8) {
    text += std::to_string(Ip >> shift & 255);
    if (shift > 0) text += '.';
  }
  return withPort ? text + "|" + std::to_string(Port) : text;
}

}  // namespace net
