#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// A type's name as the source writes it: "battle::Hall".
std::string Demangle(const std::type_info& type);

}  // namespace engine
