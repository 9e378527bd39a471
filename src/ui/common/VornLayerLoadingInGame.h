#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Keeps the player from pressing anything while a server's answer is awaited. Its owner shows and
// hides it.
class VornLayerLoadingInGame : public framework::ZarnBaseDialog {
 public:
  FIELDS(BASE(ZarnBaseDialog))
};

}  // namespace ui
