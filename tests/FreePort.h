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

// Returns another port on each call, free for both TCP and UDP, for a process that opens it later.
// So that nobody takes it meanwhile, it lies below the ports that the system hands out, and each
// test process starts at a place of its own.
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
