#pragma once

#include "engine/core/Callback.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveButton.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Uses the skill when it is pressed, and again with every new charge while it is held.
class InteractiveInstantButton : public InteractiveButton {
 public:
  bool IsNormalAttack = false;  // does not change its colour
  engine::Callback<> ButtonAnimationCallback;

  void OnEnable() override;
  void OnUpdate() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;

  FIELDS(BASE(InteractiveButton), IsNormalAttack, m_pressedColor, m_idleColor)

 private:
  engine::Color m_pressedColor{1, 1, 1, 0.8f};
  engine::Color m_idleColor = engine::Color::White;
  bool m_IsPressed = false;
  bool m_IsReady = false;  // in the last frame
};

}  // namespace ui
