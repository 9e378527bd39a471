/*
 * Flattens an achievement's rewards into a list with one entry for each cell, and fills the cells
 * from it. A box that opens by force is replaced by its details; other boxes stay whole.
 */
#include "ui/progression/AchievementRewards.h"

#include "ui/widgets/CellList.h"
#include "ui/widgets/rewards/RewardUI.h"

namespace ui {

std::vector<AchievementPay> PayOf(const data::Achievement& achievement) {
  std::vector<AchievementPay> pay;
  for (const auto& entry : achievement.AchievementRewards) {
    for (const auto& reward : entry->Rewards) {
      if (!reward->IsForceOpen) pay.push_back({.Whole = reward});
      if (!reward->IsForceOpen) continue;
      for (const auto& detail : reward->RewardDetails) {
        if (detail->RewardObject != data::RewardObject::Achievement)
          pay.push_back({.Part = detail});
      }
    }
  }
  return pay;
}

void ShowPay(CellList& cells, const std::vector<AchievementPay>& pay) {
  cells.Show<RewardUI>(pay, [](RewardUI& cell, const AchievementPay& each) {
    // PayOf sets just one of the two pointers, so an entry without Whole has its Part.
    each.Whole ? cell.Initialize(each.Whole) : cell.Initialize(each.Part);
  });
}

}  // namespace ui
