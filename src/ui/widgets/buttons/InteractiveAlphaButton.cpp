/*
 * Passes finger events on together with the area's id. A press starts a wait that ends in
 * OnEventActive, unless the finger is lifted or leaves the area first.
 */
#include "ui/widgets/buttons/InteractiveAlphaButton.h"

#include "engine/reflect/Describe.h"

namespace ui {

using engine::PointerEvent;

REGISTER_CLASS(InteractiveAlphaButton, "Zarn.Vorn.Widget.InteractiveAlphaButton");

void InteractiveAlphaButton::OnPointerDown(PointerEvent& event) {
  m_OnPointerDown();
  m_Finger = event;
  m_HoldPointer.Stop();
  if (m_HoldTime <= 0) return OnEventActive(event, m_ID);
  // Reads m_Finger when the wait ends, so it reports the latest drag position and not that of the
  // press.
  m_HoldPointer = CallAfter(m_HoldTime, [this] { OnEventActive(m_Finger, m_ID); });
}

void InteractiveAlphaButton::OnDrag(PointerEvent& event) {
  m_Finger = event;
  OnEventDrag(event, m_ID);
}

void InteractiveAlphaButton::OnPointerUp(PointerEvent& event) {
  m_HoldPointer.Stop();
  OnEventUp(event, m_ID);
}

}  // namespace ui
