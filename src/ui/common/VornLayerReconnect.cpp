/*
 * Registers a screen that adds nothing to the behaviour of ZarnBaseDialog.
 */
#include "ui/common/VornLayerReconnect.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerReconnect, "Zarn.Vorn.Layer.VornLayerReconnect");

}  // namespace ui
