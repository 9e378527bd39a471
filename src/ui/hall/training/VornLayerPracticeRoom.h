#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

// A simple panel. It closes a few frames after its close button or its background was pressed.
class VornLayerPracticeRoom : public framework::ZarnBaseDialog {
 public:
  void OnCloseWindowPointerUp() { StartRoutine(CloseSoon()); }

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerPracticeRoom::OnCloseWindowPointerUp)

 private:
  engine::Routine CloseSoon();
};

// A screen with only one button, whose owner sets the action.
class VornLayerPracticeRoomButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnOpen;

  void Open() { OnOpen(); }

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerPracticeRoomButton::Open)
};

}  // namespace ui
