/*
 * Passes each direction of the stick to the two events of this screen through Forward. The other
 * methods adjust the stick, and those that take it out of use also pause it.
 */
#include "ui/hud/controls/VornLayerNavigationControl.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/widgets/buttons/JoyStickButton.h"

namespace ui {

using engine::Vector2;

REGISTER_CLASS(VornLayerNavigationControl, "Zarn.Vorn.Layer.Common.VornLayerNavigationControl");

void VornLayerNavigationControl::OnStart() {
  // The joystick is part of this screen, so the callback may capture this.
  interactiveButton->SetOnNavigateCallback([this](Vector2 direction) { Forward(direction); });
}

void VornLayerNavigationControl::SetEnabled(bool isEnabled) {
  interactiveButton->SetEnabled(isEnabled);
  if (!isEnabled) interactiveButton->Pause();
}

void VornLayerNavigationControl::SetVisible(bool isActive) {
  // Only the opacity changes, as an inactive object could no longer take input.
  m_Look->Alpha = isActive ? 1 : 0;
}

void VornLayerNavigationControl::SetForceUnlockDpad(bool isUnlocked) {
  interactiveButton->ForceUnlockDpad = isUnlocked;
}

void VornLayerNavigationControl::OnRelocateJoystick(Vector2 position) {
  interactiveButton->SetJoystickPosition(position);
}

void VornLayerNavigationControl::DialogHide() {
  // Pausing comes before hiding, so the listeners get their zero and don't keep the last
  // direction.
  interactiveButton->Pause();
  ZarnBaseDialog::DialogHide();
}

void VornLayerNavigationControl::Forward(Vector2 direction) {
  OnNavigate(direction, false);
  OnUsingJoyStick(direction);
}

}  // namespace ui
