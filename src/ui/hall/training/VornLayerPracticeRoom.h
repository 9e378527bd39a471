#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// A plain panel that closes itself a few frames after its close button or background is pressed.
class VornLayerPracticeRoom : public framework::ZarnBaseDialog {
 public:
  void OnCloseWindowPointerUp() { StartRoutine(CloseSoon()); }

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerPracticeRoom::OnCloseWindowPointerUp)

 private:
  engine::Routine CloseSoon();
};

// A screen that is one button, for whoever places it to bind.
class VornLayerPracticeRoomButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnOpen;

  void Open() { OnOpen(); }

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerPracticeRoomButton::Open)
};

}  // namespace ui
