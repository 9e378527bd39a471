#pragma once

#include <cstdint>
#include <optional>

namespace ui {

// How far an account is on its way to the next level.
struct LevelProgress {
  std::optional<int32_t> NextXp;  // experience in all; none at the highest level
  float Ratio = 1;                // 0..1

  static LevelProgress Of(int32_t level, int32_t exp);
};

}  // namespace ui
