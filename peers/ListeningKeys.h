#pragma once

#include <optional>

#include "net/tunnel/Noise.h"

namespace peer {

// While such an object with keys exists, all servers of the current application encrypt their
// connections.
struct ListeningKeys {
  std::optional<net::tunnel::KeyPair> Keys;
};

}  // namespace peer
