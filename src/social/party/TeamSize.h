#pragma once

#include <cstdint>

namespace social {

// How many players a team has. The team size 3 stands for a party of four.
constexpr int32_t SeatsOf(int32_t teamSize) {
  return teamSize == 3 ? 4 : teamSize == 2 ? 2 : 1;
}

}  // namespace social
