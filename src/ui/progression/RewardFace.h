#pragma once

#include <string>

#include "net/protocol/inventory/ItemEnums.h"

namespace data {
struct Reward;
}

namespace ui {

// What stands for a reward where there is room for one picture only.
struct RewardFace {
  std::string AssetPath;  // empty: there is nothing to show
  std::string Name;
  net::ItemRarity Rarity = net::ItemRarity::Common;

  // One that opens by itself shows what it holds: the first thing of several, or the last.
  static RewardFace Of(const data::Reward& reward, bool showsLast);
};

}  // namespace ui
