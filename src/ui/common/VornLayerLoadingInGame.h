#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Blocks the player's input while waiting for a server. Its owner shows and hides it.
class VornLayerLoadingInGame : public framework::ZarnBaseDialog {
 public:
  FIELDS(BASE(ZarnBaseDialog))
};

}  // namespace ui
