#pragma once

#include <cstdint>
#include <optional>

namespace ui {

// The progress of an account to the next level.
struct LevelProgress {
  std::optional<int32_t> NextXp;  // total experience; none at the highest level
  float Ratio = 1;                // 0..1

  static LevelProgress Of(int32_t level, int32_t exp);
};

}  // namespace ui
