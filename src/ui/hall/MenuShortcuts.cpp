/*
 * Lets buttons elsewhere act for buttons of the side menu, which is looked up in the scene on each
 * call and holds both the actions and the locks.
 */
#include "ui/hall/MenuShortcuts.h"

#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(VornLayerCharacterCustomizeButton,
               "Zarn.Vorn.Layer.VornLayerCharacterCustomizeButton");
REGISTER_CLASS(VornLayerCardButton, "Zarn.Vorn.Layer.VornLayerCardButton");
REGISTER_CLASS(VornLayerHallInventoryButton, "Zarn.Vorn.Layer.VornLayerHallInventoryButton");
REGISTER_CLASS(VornLayerClassroomButton, "Zarn.Vorn.Layer.VornLayerClassroomButton");
REGISTER_CLASS(VornLayerMailboxButton, "Zarn.Vorn.Layer.VornLayerMailboxButton");

void MenuShortcut::Open() {
  if (OnButtonClick) return OnButtonClick();
  const auto menu = engine::FindFirst<VornLayerCommunityHallActivityPanel>(true);
  if (menu) menu->Press(m_Button);
}

void MenuShortcut::DialogShow() {
  const auto menu = engine::FindFirst<VornLayerCommunityHallActivityPanel>(true);
  // Without a menu, or with a locked button, the request is dropped.
  if (menu && menu->IsUnlocked(m_Button)) ZarnBaseDialog::DialogShow();
}

}  // namespace ui
