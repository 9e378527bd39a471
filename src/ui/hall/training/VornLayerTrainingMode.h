#pragma once

#include "engine/reflect/Enum.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

ENUM(TrainingChoice, int32_t, Tutorial, PracticeRoom, Handbook);

// Lets the player choose between the tutorial, the practice room and the handbook.
class VornLayerTrainingMode : public framework::ZarnBaseDialog {
 public:
  engine::Callback<TrainingChoice> TrainingModeCallback;

  // Both hide the screen.
  void OnClickTrainingMode(TrainingChoice choice);
  void OnCloseWindowPointerUp();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerTrainingMode::OnClickTrainingMode,
             &VornLayerTrainingMode::OnCloseWindowPointerUp)
};

}  // namespace ui
