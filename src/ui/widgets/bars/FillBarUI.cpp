/*
 * Registers the partly filled bar with the reflection system by name.
 */
#include "ui/widgets/bars/FillBarUI.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(ui::FillBarUI, "Zarn.Vorn.Common.UI.FillBarUI");
