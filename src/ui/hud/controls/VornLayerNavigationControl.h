#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class CanvasGroup;
}  // namespace engine

namespace ui {

class JoyStickButton;

// The screen with the movement stick, in a match and in the hall.
class VornLayerNavigationControl : public framework::ZarnBaseDialog {
 public:
  engine::Ref<JoyStickButton> interactiveButton;

  // Both get every direction of the stick, and zero when it stops.
  engine::Event<engine::Vector2, bool> OnNavigate;
  engine::Event<engine::Vector2> OnUsingJoyStick;

  // Each takes the owner and the handler: SetOnNavigate(this, &Walker::OnNavigate).
  void SetOnNavigate(auto* owner, auto operation) { OnNavigate.Add(owner, operation); }
  void UnsetOnNavigate(auto* owner, auto operation) { OnNavigate.Remove(owner, operation); }
  void SetOnUsingJoyStick(auto* owner, auto operation) { OnUsingJoyStick.Add(owner, operation); }
  void UnSetOnUsingJoyStick(auto* owner, auto operation) {
    OnUsingJoyStick.Remove(owner, operation);
  }

  // Enables or disables the stick. Disabling it reports a stop. This is separate from the enabled
  // state of the screen.
  void SetEnabled(bool isEnabled);
  // The stick also works while it is invisible.
  void SetVisible(bool isActive);
  void SetForceUnlockDpad(bool isUnlocked);
  // In units from the lower left corner of the screen.
  void OnRelocateJoystick(engine::Vector2 position);

  void OnStart() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_Look, interactiveButton)

 private:
  void Forward(engine::Vector2 direction);

  engine::Ref<engine::CanvasGroup> m_Look;
};

}  // namespace ui
