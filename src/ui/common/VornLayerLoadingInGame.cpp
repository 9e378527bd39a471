/*
 * Registers a screen that adds nothing to the behaviour of ZarnBaseDialog.
 */
#include "ui/common/VornLayerLoadingInGame.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerLoadingInGame, "Zarn.Vorn.Layer.VornLayerLoadingInGame");

}  // namespace ui
