/*
 * Searches for the side menu on each press instead of keeping a reference, and leaves the opening
 * of the mailbox to the menu.
 */
#include "ui/progression/mail/VornLayerMailboxButton.h"

#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace ui {

REGISTER_CLASS(VornLayerMailboxButton, "Zarn.Vorn.Layer.VornLayerMailboxButton");

void VornLayerMailboxButton::Open() {
  const auto menu = engine::FindFirst<VornLayerCommunityHallActivityPanel>(true);
  if (menu) menu->Press(MenuButton::Mailbox);
}

}  // namespace ui
