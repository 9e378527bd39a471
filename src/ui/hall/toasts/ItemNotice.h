#pragma once

#include <cstdint>
#include <string>

namespace ui {

// What a toast says about a thing that the player has received or lost.
struct ItemNotice {
  std::string AssetPath;
  std::string ItemName;
  int32_t Amount = 0;
  int32_t RarityId = 0;
  int32_t CurrencyId = 0;  // 0 for items, which are counted in pieces
  bool IsExpire = false;
  int32_t RentalDuration = 0;  // days; they are shown in place of the amount
};

}  // namespace ui
