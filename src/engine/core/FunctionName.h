#pragma once

#include <string>

namespace engine {

// Returns the name of the function that contains the address, such as "battle::Hall::Open(int)".
// Empty if it is unknown.
std::string FunctionNameAt(const void* address);

}  // namespace engine
