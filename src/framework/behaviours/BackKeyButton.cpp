/*
 * Looks through a screen for a usable back button of the wanted kind and clicks it through the
 * components of its object.
 */
#include "framework/behaviours/BackKeyButton.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/Selectable.h"

namespace framework {

REGISTER_CLASS(BackKeyButton, "Zarn.Vorn.Ui.BackKeyButton");

bool BackKeyButton::PressIn(const engine::Object& screen, bool opensMenu) {
  engine::Ref<BackKeyButton> foremost;
  for (const auto& key : screen.GetComponentsInChildren<BackKeyButton>()) {
    const auto button = key->GetObject().GetComponent<engine::Selectable>();
    // Later matches replace earlier ones, so the last one found wins.
    if (key->IsEnabled() && key->OpensMenu == opensMenu && button && button->CanInteract())
      foremost = key;
  }
  if (!foremost) return false;
  // A pointer event is simulated so that the button also plays its sound.
  engine::PointerEvent press;
  // The list is copied because a click may change the components during the loop.
  for (engine::Component* part : std::vector(foremost->GetObject().Components())) {
    part->OnPointerClick(press);
  }
  return true;
}

}  // namespace framework
