#pragma once

#include <string>

namespace engine {

// The first IPv4 address of a host, such as "127.0.0.1". Empty if there is none. This can take
// seconds.
std::string FindHostAddress(const std::string& host);

}  // namespace engine
