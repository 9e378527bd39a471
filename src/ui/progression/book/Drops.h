#pragma once

#include <cstdint>
#include <vector>

namespace ui::book {

// A possible drop. The chance is the highest of all rewards of the monster: that the reward drops,
// multiplied by the chance that it contains the item.
struct Drop {
  int32_t Id = 0;
  float Chance = 0;
};

// The materials that a monster drops, in the order of the tables.
std::vector<Drop> MaterialsOf(int32_t monsterId);
// The monsters that drop a material.
std::vector<Drop> DroppersOf(int32_t itemId);

}  // namespace ui::book
