/*
 * Registers the dialog's class by name; its behaviour is in the header.
 */
#include "ui/hall/guide/VornLayerHowToPlayButton.h"

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerHowToPlayButton, "Zarn.Vorn.Layer.VornLayerHowToPlayButton");

}  // namespace ui
