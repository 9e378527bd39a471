#pragma once

#include <cstdint>
#include <string>

#include "framework/core/ZarnSingleton.h"

namespace data {

// What players read when a request to a server fails.
class ErrorMessageSystem : public framework::ZarnSingleton<ErrorMessageSystem> {
 public:
  // By the status that the server answered with; the game's configuration says whether the code
  // follows.
  std::string Get(int32_t code) const;
};

}  // namespace data
