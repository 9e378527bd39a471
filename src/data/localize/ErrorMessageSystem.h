#pragma once

#include <cstdint>
#include <string>

#include "framework/core/ZarnSingleton.h"

namespace data {

// The messages that players see when a request to a server fails.
class ErrorMessageSystem : public framework::ZarnSingleton<ErrorMessageSystem> {
 public:
  // The message for the server's status code. The game's configuration decides whether it includes
  // the code.
  std::string Get(int32_t code) const;
};

}  // namespace data
