/*
 * Lets a drag move the picture of the stick and hands over the result only on confirmation. Init
 * must come first at each opening, as it clears the saved place. Place then saves each accepted
 * position, and Confirm or Cancel reports the outcome before hiding the screen.
 */
#include "ui/hud/controls/VornLayerRelocateControl.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::PointerEvent;
using engine::Ref;
using engine::Vector2;

REGISTER_CLASS(VornLayerRelocateControl, "Zarn.Vorn.Layer.Common.VornLayerRelocateControl");

void VornLayerRelocateControl::OnStart() {
  m_ClickableStickEventTrigger->Drag.Add(this, &VornLayerRelocateControl::Place);
}

void VornLayerRelocateControl::Init(Vector2 position) {
  // Zero stands for "not moved", which Confirm treats as a cancellation.
  m_SavePosition = {};
  if (IsClickableArea(position)) m_JoystickTransform->SetAnchoredPosition(position);
}

bool VornLayerRelocateControl::IsClickableArea(Vector2 position) const {
  const Vector2 size = m_ClickableAreaRect->Size();
  const Vector2 centre = m_ClickableAreaRect->AnchoredPosition() + size / 2;
  // For a square area this compares with the squared radius. With a size of 200 by 200 the limit
  // is 10000, so a point 60 and 80 from the centre is just outside.
  return (position - centre).LengthSquared() < size.x * size.y * 0.25f;
}

void VornLayerRelocateControl::Place(PointerEvent& event) {
  const Ref<engine::Canvas> canvas = m_ClickableAreaRect->GetCanvas();
  const Vector2 position = event.Position / canvas->PixelsPerUnit();
  if (!IsClickableArea(position)) return;
  m_SavePosition = position;
  m_JoystickTransform->SetAnchoredPosition(position);
}

void VornLayerRelocateControl::Confirm() {
  if (m_SavePosition == Vector2::Zero) return Cancel();
  OnSetJoystickPosition(m_SavePosition);
  DialogHide();
}

void VornLayerRelocateControl::Cancel() {
  OnCancelSetJoystick();
  DialogHide();
}

}  // namespace ui
