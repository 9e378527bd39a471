#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// Covers everything while a lost connection is built up again. Its owner shows and hides it.
class VornLayerReconnect : public framework::ZarnBaseDialog {
 public:
  FIELDS(BASE(ZarnBaseDialog))
};

}  // namespace ui
