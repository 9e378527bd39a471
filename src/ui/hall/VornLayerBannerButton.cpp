/*
 * Registers the banner button's class, which adds no behaviour of its own.
 */
#include "ui/hall/VornLayerBannerButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(VornLayerBannerButton, "Zarn.Vorn.Layer.VornLayerBannerButton");

}  // namespace ui
