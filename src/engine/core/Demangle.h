#pragma once

#include <string>
#include <typeinfo>

namespace engine {

// The readable name of a type, such as "battle::Hall".
std::string Demangle(const std::type_info& type);

}  // namespace engine
