#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Base of all controls. It shows when a control is pressed and when it is disabled.
class Selectable : public UiComponent {
 public:
  MEMBER_ENUM(Answer, uint8_t, ColorTint, None);

  bool IsInteractable = true;
  Answer Transition = Answer::ColorTint;
  Ref<Graphic> Target;  // what changes its colour; none: the first graphic on its element

  // Includes the canvas groups above.
  bool CanInteract() const;
  // How far the control is pressed, from 0 to 1. It changes gradually.
  float Pressure() const;
  Graphic* GetTarget() const;
  // Sets the colour of the target.
  void ShowState(bool isInteractable) const;

  void OnDisable() override { SetPressed(false); }
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override { SetPressed(false); }

  void Join(UiNode& node) override { node.Control = this; }
  void AddLook(Look& look) const override;

  FIELDS(IsInteractable, Transition, Target)

 private:
  void SetPressed(bool isPressed);

  bool m_IsPressed = false;
  float m_PressureBefore = 0;
  double m_ChangedAt = -1;
};

}  // namespace engine
