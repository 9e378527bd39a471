#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/Graphic.h"

namespace engine {

// The base of what a finger can operate: it answers to a touch, and says when it cannot be used.
class Selectable : public UiComponent {
 public:
  MEMBER_ENUM(Answer, uint8_t, ColorTint, None);

  bool IsInteractable = true;
  Answer Transition = Answer::ColorTint;
  Ref<Graphic> Target;  // what is tinted; none: the first graphic of its element

  // Also asks the groups above.
  bool CanInteract() const;
  // How far it is pressed down, 0..1, moving with time.
  float Pressure() const;
  Graphic* GetTarget() const;
  // Colours the target.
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
