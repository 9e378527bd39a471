#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// A shortcut to the leaderboard. It presses the button of the side menu, so it works anywhere in
// the hall, but not elsewhere.
class VornLayerRankingButton : public framework::ZarnBaseDialog {
 public:
  void Open();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerRankingButton::Open)
};

}  // namespace ui
