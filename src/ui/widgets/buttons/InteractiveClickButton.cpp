/*
 * Turns press, release and click into skill callbacks; there is no aim, so the vector is zero. A
 * press opens the cancel area, a release hides it, and a click outside of that area confirms.
 */
#include "ui/widgets/buttons/InteractiveClickButton.h"

#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::PointerEvent;
using engine::Vector2;

REGISTER_CLASS(InteractiveClickButton, "Zarn.Vorn.Widget.InteractiveClickButton");

void InteractiveClickButton::OnPointerDown(PointerEvent&) {
  if (!IsInteractable()) return;
  OpenCancelArea();
  m_OnStartCallback(Vector2::Zero);
}

void InteractiveClickButton::OnPointerUp(PointerEvent& event) {
  // Comes before the check, or the area would stay open if the button became blocked during the
  // press.
  SetShown(CancellingWidget, false);
  // A release over the button is left to OnPointerClick.
  if (IsInteractable() && !event.IsOver(GetObject())) m_OnCancelCallback();
}

void InteractiveClickButton::OnPointerClick(PointerEvent&) {
  if (IsInteractable() && !IsOverCancelArea()) m_OnConfirmCallback(Vector2::Zero);
}

}  // namespace ui
