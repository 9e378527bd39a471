#pragma once

#include <string>

#include "engine/core/Worker.h"

namespace engine {

// The first IPv4 address of a host, such as "127.0.0.1". Empty if there is none. This can take
// seconds.
std::string FindHostAddress(const std::string& host);
// The same on a worker thread.
Task<std::string> FindHostAddressLater(std::string host);

}  // namespace engine
