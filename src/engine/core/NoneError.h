#pragma once

#include <stdexcept>
#include <typeinfo>

namespace engine {

// Thrown when something is asked of none: an absent or destroyed object, an absent record.
class NoneError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowNone(const std::type_info& wanted);

}  // namespace engine
