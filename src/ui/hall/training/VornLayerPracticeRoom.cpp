/*
 * Registers both dialogs and holds the delayed close, a routine that waits five frames and then
 * hides the panel.
 */
#include "ui/hall/training/VornLayerPracticeRoom.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerPracticeRoom, "Zarn.Vorn.Layer.VornLayerPracticeRoom");
REGISTER_CLASS(VornLayerPracticeRoomButton, "Zarn.Vorn.Layer.VornLayerPracticeRoomButton");

engine::Routine VornLayerPracticeRoom::CloseSoon() {
  co_await engine::Frames(5);  // lets the closing animation begin
  DialogHide();
}

}  // namespace ui
