/*
 * Registers the dialog and hides it on either way out; only a choice is reported.
 */
#include "ui/hall/training/VornLayerTrainingMode.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerTrainingMode, "Zarn.Vorn.Layer.VornLayerTrainingMode");

void VornLayerTrainingMode::OnClickTrainingMode(TrainingChoice choice) {
  // Hides first, so the callback runs with this screen already closed.
  DialogHide();
  TrainingModeCallback(choice);
}

void VornLayerTrainingMode::OnCloseWindowPointerUp() {
  DialogHide();
}

}  // namespace ui
