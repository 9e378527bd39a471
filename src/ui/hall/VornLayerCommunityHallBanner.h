#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Shortcuts to the shop and the leaderboard. They press the buttons of the side menu, so they work
// anywhere in the hall, but not elsewhere.
class VornLayerCommunityHallBanner : public framework::ZarnBaseDialog {
 public:
  void openDovelShop();
  void openLeaderBoard();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerCommunityHallBanner::openDovelShop,
             &VornLayerCommunityHallBanner::openLeaderBoard)
};

}  // namespace ui
