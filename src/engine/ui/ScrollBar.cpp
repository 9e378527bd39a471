/*
 * Shows the visible part as a handle whose anchors are shares of the track, and turns touches into
 * positions. Show only displays, while a touch also raises OnChange.
 */
#include "engine/ui/ScrollBar.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(ScrollBar, "Engine.ScrollBar");

namespace {

constexpr float LeastShare = 0.08f;  // smallest handle that can be touched easily

}  // namespace

void ScrollBar::OnCreate() {
  // An object that already has a graphic keeps its own parts.
  if (HasGraphic(GetObject())) return;
  AddShape(GetObject(), "Track");
  Handle = &AddPart(GetObject(), "Handle");
  Target = &AddShape(Handle->GetObject(), "Fill");
}

void ScrollBar::Show(float position, float share) {
  m_Position = Clamp01(position);
  m_Share = Clamp(share, LeastShare, 1.0f);
  if (!Handle) return;
  // With a share of 0.2, position 1 starts the handle at 0.8, so it ends at 1.
  const float start = (1 - m_Share) * m_Position;
  if (IsVertical) {
    Handle->SetAnchors({0, start}, {1, start + m_Share});
  } else {
    Handle->SetAnchors({start, 0}, {start + m_Share, 1});
  }
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  // A press already moves the handle there, without a drag.
  OnDrag(event);
}

void ScrollBar::OnDrag(PointerEvent& event) {
  const RectTransform& rect = RectOf(GetObject());
  Vector2 point;
  // A handle that fills the track cannot move, and the division below would be by zero.
  if (!CanInteract() || m_Share >= 1 || !rect.ScreenToLocal(event.Position, point)) return;
  const Rect area = rect.GetRect();
  const float place =
      IsVertical ? (point.y - area.y) / area.height : (point.x - area.x) / area.width;
  // Puts the middle of the handle under the finger. Show clamps the result, and OnChange passes on
  // the clamped value.
  Show((place - m_Share / 2) / (1 - m_Share), m_Share);
  OnChange(m_Position);
}

}  // namespace engine
