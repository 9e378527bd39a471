#pragma once

#include <cstdint>
#include <string>

namespace ui {

// The content of a toast about an item that the player has received or lost.
struct ItemNotice {
  std::string AssetPath;
  std::string ItemName;
  int32_t Amount = 0;
  int32_t RarityId = 0;
  int32_t CurrencyId = 0;  // 0 for items
  bool IsExpire = false;
  int32_t RentalDuration = 0;  // days; shown instead of the amount
};

}  // namespace ui
