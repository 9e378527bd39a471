#pragma once

#include <string>

namespace engine {

// Opens a web page in the system's browser. Other addresses are refused, because they could start
// programs. Does nothing in a headless program.
bool OpenAddress(const std::string& address);

}  // namespace engine
