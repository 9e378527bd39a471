/*
 * Registers the singleton, whose one action is to switch its panel.
 */
#include "ui/common/VornLayerNotification.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerNotification, "Zarn.Vorn.Layer.VornLayerNotification");

}  // namespace ui
