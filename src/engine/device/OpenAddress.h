#pragma once

#include <string>

namespace engine {

// Shows a web page in the system's browser. Other kinds of addresses are refused: they could start
// programs. Does nothing headless.
bool OpenAddress(const std::string& address);

}  // namespace engine
