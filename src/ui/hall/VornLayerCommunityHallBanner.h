#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Shortcuts to the shop and the leaderboard. They press the side menu's buttons, so they work
// wherever the banner is placed in the hall, and do nothing elsewhere.
class VornLayerCommunityHallBanner : public framework::ZarnBaseDialog {
 public:
  void openDovelShop();
  void openLeaderBoard();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerCommunityHallBanner::openDovelShop,
             &VornLayerCommunityHallBanner::openLeaderBoard)
};

}  // namespace ui
