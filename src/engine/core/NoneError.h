#pragma once

#include <stdexcept>
#include <typeinfo>

namespace engine {

// Thrown when the code uses an object or record that is none.
class NoneError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowNone(const std::type_info& wanted);

}  // namespace engine
