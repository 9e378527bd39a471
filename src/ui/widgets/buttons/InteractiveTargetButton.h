#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveButton.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Dragging aims, and releasing uses the skill, unless the finger is over the cancel area.
class InteractiveTargetButton : public InteractiveButton {
 public:
  float Sensitivity = 0.4f;

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;

  FIELDS(BASE(InteractiveButton), Sensitivity, m_pressedColor, m_idleColor)

 private:
  engine::Color m_pressedColor{1, 1, 1, 0.8f};
  engine::Color m_idleColor = engine::Color::White;
  engine::Vector2 m_InputVector;
};

}  // namespace ui
