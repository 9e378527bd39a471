#pragma once

#include <string>

namespace engine {

// Returns the function of this program or of a library that holds an address, as the source writes
// it: "battle::Hall::Open(int)". Empty where that is unknown.
std::string FunctionNameAt(const void* address);

}  // namespace engine
