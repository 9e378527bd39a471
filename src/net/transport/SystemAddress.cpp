#include "net/transport/SystemAddress.h"

namespace net {

std::string SystemAddress::ToString(bool withPort) const {
  std::string text;
  for (int shift = 24; shift >= 0; shift -= 8) {
    text += std::to_string(Ip >> shift & 255);
    if (shift > 0) text += '.';
  }
  return withPort ? text + "|" + std::to_string(Port) : text;
}

}  // namespace net
