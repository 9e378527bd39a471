#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Covers everything while a lost connection is being restored. Its owner shows and hides it.
class VornLayerReconnect : public framework::ZarnBaseDialog {
 public:
  FIELDS(BASE(ZarnBaseDialog))
};

}  // namespace ui
