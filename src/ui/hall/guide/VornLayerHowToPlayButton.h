#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// The button that opens the guide for new players.
class VornLayerHowToPlayButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnOpen;

  void Open() { OnOpen(); }

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerHowToPlayButton::Open)
};

}  // namespace ui
