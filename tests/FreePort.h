#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <stdexcept>

namespace tests {

inline bool CanBind(int socketType, uint16_t port) {
  const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port)};
  const int handle = socket(AF_INET, socketType, 0);
  const bool isBound =
      bind(handle, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  close(handle);
  return isBound;
}

// Returns a different port on each call, which is free for TCP and UDP. It is for a process that
// opens it later. To keep other programs from taking it until then, it is below the range from
// which the system chooses, and each test process starts at a different one.
inline uint16_t FreePort() {
  constexpr int First = 10000, Count = 10000;
  static int next = getpid() % (Count / 20) * 20;
  for (int tries = 0; tries < Count; ++tries) {
    const auto port = uint16_t(First + next++ % Count);
    if (CanBind(SOCK_STREAM, port) && CanBind(SOCK_DGRAM, port)) return port;
  }
  throw std::runtime_error("no port is free");
}

}  // namespace tests
