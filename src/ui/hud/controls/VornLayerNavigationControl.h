#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

class JoyStickButton;

// The screen of the movement stick, in a match and in the hall.
class VornLayerNavigationControl : public framework::ZarnBaseDialog {
 public:
  engine::Ref<JoyStickButton> interactiveButton;

  // Both hear every direction that the stick reports, and zero for a stop.
  engine::Event<engine::Vector2, bool> OnNavigate;
  engine::Event<engine::Vector2> OnUsingJoyStick;

  // Each takes a listener and its operation: SetOnNavigate(this, &Walker::OnNavigate).
  void SetOnNavigate(auto* owner, auto operation) { OnNavigate.Add(owner, operation); }
  void UnsetOnNavigate(auto* owner, auto operation) { OnNavigate.Remove(owner, operation); }
  void SetOnUsingJoyStick(auto* owner, auto operation) { OnUsingJoyStick.Add(owner, operation); }
  void UnSetOnUsingJoyStick(auto* owner, auto operation) {
    OnUsingJoyStick.Remove(owner, operation);
  }

  // Whether the stick works; switching it off reports a stop. The screen's own flag is unaffected.
  void SetEnabled(bool isEnabled);
  // An invisible stick still works.
  void SetVisible(bool isActive);
  void SetForceUnlockDpad(bool isUnlocked);
  // In units from the lower left corner of the screen.
  void OnRelocateJoystick(engine::Vector2 position);

  void OnStart() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_ControllerBackground, m_HandleBackground, interactiveButton)

 private:
  void Forward(engine::Vector2 direction);

  engine::Ref<engine::Image> m_ControllerBackground;
  engine::Ref<engine::Image> m_HandleBackground;
};

}  // namespace ui
