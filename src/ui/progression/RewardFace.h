#pragma once

#include <string>

#include "net/protocol/inventory/ItemEnums.h"

namespace data {
struct Reward;
}

namespace ui {

// The single picture that represents a reward.
struct RewardFace {
  std::string AssetPath;  // empty if there is nothing to show
  std::string Name;
  net::ItemRarity Rarity = net::ItemRarity::Common;

  // For a reward that opens automatically, the first or the last item of its contents is shown.
  static RewardFace Of(const data::Reward& reward, bool showsLast);
};

}  // namespace ui
