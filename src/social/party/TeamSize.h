#pragma once

#include <cstdint>

namespace social {

// The number of players in a team. The team size 3 means a party of four.
constexpr int32_t SeatsOf(int32_t teamSize) {
  return teamSize == 3 ? 4 : teamSize == 2 ? 2 : 1;
}

}  // namespace social
