/*
 * Turns press, drag and release into the callbacks of an aimed skill. The press resets the aim to
 * zero, drags replace it, and the release confirms with the last one or cancels. No callback runs
 * while the button is not interactable.
 */
#include "ui/widgets/buttons/InteractiveTargetButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::PointerEvent;
using engine::Vector2;

REGISTER_CLASS(InteractiveTargetButton, "Zarn.Vorn.Widget.InteractiveTargetButton");

void InteractiveTargetButton::OnPointerDown(PointerEvent&) {
  if (!IsInteractable()) return;
  m_InputVector = Vector2::Zero;
  OpenCancelArea();
  m_OnStartCallback(m_InputVector);
  SetColor(m_pressedColor);
}

void InteractiveTargetButton::OnDrag(PointerEvent& event) {
  if (!IsInteractable()) return;
  m_InputVector = AimOf(event.Position - event.PressPosition, Sensitivity);
  m_OnDragCallback(m_InputVector);
}

void InteractiveTargetButton::OnPointerUp(PointerEvent&) {
  if (IsInteractable()) {
    if (IsOverCancelArea()) {
      m_OnCancelCallback();
    } else {
      m_OnConfirmCallback(m_InputVector);
    }
  }
  if (IsInteractable()) SetColor(m_idleColor);
  // Needs no condition: the area must also close when the button stopped being interactable during
  // the hold.
  SetShown(CancellingWidget, false);
}

}  // namespace ui
