/*
 * Registers the popup, whose IsShown follows the state of LoadingPopupScreen.
 */
#include "ui/common/VornLayerLoadingPopup.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerLoadingPopup, "Zarn.Vorn.Layer.VornLayerLoadingPopup");

}  // namespace ui
