#pragma once

#include <vector>

#include "data/tables/ProgressionTables.h"

namespace ui {

class CellList;
class RewardUI;

// One reward of an achievement, as shown in a cell. It is either a whole box, or a part of a box
// that opens automatically.
struct AchievementPay {
  engine::Shared<data::Reward> Whole;
  engine::Shared<data::RewardDetail> Part;
};

// The next achievement of a chain is not included.
std::vector<AchievementPay> PayOf(const data::Achievement& achievement);
void ShowPay(CellList& cells, const std::vector<AchievementPay>& pay);

}  // namespace ui
