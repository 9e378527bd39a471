/*
 * Demangles through the C++ ABI, falls back to the raw name on failure and frees the allocated
 * buffer.
 */
#include "engine/core/Demangle.h"

#include <cxxabi.h>

#include <cstdlib>

namespace engine {

std::string Demangle(const std::type_info& type) {
  int status = 0;
  char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  std::string text = name != nullptr ? name : type.name();
  std::free(name);
  return text;
}

}  // namespace engine
