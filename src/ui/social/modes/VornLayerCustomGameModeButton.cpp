/*
 * Blocks or frees the button through its interactable flag alone; the screen's visibility does not
 * change.
 */
#include "ui/social/modes/VornLayerCustomGameModeButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"

namespace ui {

REGISTER_CLASS(VornLayerCustomGameModeButton, "Zarn.Vorn.Layer.VornLayerCustomGameModeButton");

void VornLayerCustomGameModeButton::Active(bool isActive) {
  m_Btn->IsInteractable = isActive;
}

}  // namespace ui
