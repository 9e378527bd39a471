#pragma once

#include <cstdint>
#include <vector>

namespace ui::book {

// With the best chance that any of a monster's rewards gives: that the reward falls, and that this
// is in it.
struct Drop {
  int32_t Id = 0;
  float Chance = 0;
};

// The ids of the materials that a monster drops, in the tables' order.
std::vector<Drop> MaterialsOf(int32_t monsterId);
// The ids of the monsters that drop a material.
std::vector<Drop> DroppersOf(int32_t itemId);

}  // namespace ui::book
