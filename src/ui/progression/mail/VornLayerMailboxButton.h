#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// A shortcut to the mailbox. It presses the side menu's button, so it works wherever it is
// placed in the hall, and does nothing elsewhere.
class VornLayerMailboxButton : public framework::ZarnBaseDialog {
 public:
  void Open();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerMailboxButton::Open)
};

}  // namespace ui
