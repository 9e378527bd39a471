/*
 * Registers the bar's class by name; its button actions are in the header.
 */
#include "ui/hall/training/VornLayerPracticeBar.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerPracticeBar, "Zarn.Vorn.Layer.VornLayerPracticeBar");

}  // namespace ui
