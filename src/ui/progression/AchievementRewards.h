#pragma once

#include <vector>

#include "data/tables/ProgressionTables.h"

namespace ui {

class CellList;
class RewardUI;

// What one cell shows of an achievement's rewards: a box as a whole, or a part of one that opens by
// itself.
struct AchievementPay {
  engine::Shared<data::Reward> Whole;
  engine::Shared<data::RewardDetail> Part;
};

// The next achievement of a chain is no reward to be shown.
std::vector<AchievementPay> PayOf(const data::Achievement& achievement);
void ShowPay(CellList& cells, const std::vector<AchievementPay>& pay);

}  // namespace ui
