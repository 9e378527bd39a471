/*
 * Moves the content behind an opening by finger, wheel, code or its own momentum. A drag notes
 * where it began, and each further event computes the content's place from that start and updates
 * the speed. After the release, OnLateUpdate pulls content back that is beyond its end, or lets it
 * glide on. It also compares the area with the last frame and raises OnChange, whatever caused the
 * difference. ContentArea, Excess and MoveContent use Content unchecked, so callers must check it
 * first.
 */
#include "engine/ui/ScrollRect.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Window.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectMask.h"

namespace engine {

REGISTER_CLASS(ScrollRect, "Engine.ScrollRect");

namespace {

constexpr float WheelStep = 60;
constexpr float SpringBack = 12;  // per second; a higher value returns faster
// Part of the speed that is left after a second without a finger.
constexpr float SpeedKept = 0.135f;
// Units per second. Below this the gliding ends, as the decay alone would never reach zero.
constexpr float LeastSpeed = 2;
// Per second; a higher value forgets faster how the finger has moved before.
constexpr float SpeedFollows = 10;

// Returns how far the content follows a pull beyond its end. The further the pull, the less it
// adds.
float Yield(float pull, float room) {
  if (room <= 0) return 0;
  // Approaches the room but never reaches it. With a room of 100, a pull of 100 gives about 35 and
  // a pull of 200 about 52.
  return (1 - 1 / (std::fabs(pull) * 0.55f / room + 1)) * room * Sign(pull);
}

// Returns the shift along one axis that brings the content back to its end, or 0 if the opening is
// filled.
float ExcessAlong(float content, float contentSize, float opening, float openingSize, float pivot) {
  // Shorter content counts as being as long as the opening, and its pivot decides where it rests.
  // With 60 in an opening of 100 and pivot 1, it rests at the upper end, from 40 to 100.
  if (contentSize < openingSize) {
    content -= (openingSize - contentSize) * pivot;
    contentSize = openingSize;
  }
  // There is a gap at the lower end, so the shift is negative. The case below is a gap at the
  // upper end.
  if (content > opening) return opening - content;
  const float rest = opening + openingSize - content - contentSize;
  return rest > 0 ? rest : 0;
}

}  // namespace

void ScrollRect::OnCreate() {
  Object& opening = Opening().GetObject();
  if (!opening.GetComponent<RectMask>()) opening.AddComponent<RectMask>();
  if (!GetObject().GetComponent<Graphic>()) {
    // An invisible image lets the player drag the gaps between the rows too.
    GetObject().AddComponent<Image>()->Color = Color::Clear;
  }
}

void ScrollRect::OnDisable() {
  m_Finger = -1;
  StopMovement();
}

// Without a Viewport, the object's own rectangle is the opening.
RectTransform& ScrollRect::Opening() const {
  return Viewport ? *Viewport : RectOf(GetObject());
}

Rect ScrollRect::ContentArea() const {
  const Rect area = Content->GetRect();
  Vector3 min(area.Min()), max(area.Max());
  // Computed through the parents and not in world space: while a window opens, its scale may be 0.
  const Object& opening = Opening().GetObject();
  for (Ref<Object> object = &Content->GetObject(); object && object != &opening;
       object = object->Parent()) {
    const Matrix4 toParent =
        Matrix4::TRS(object->LocalPosition(), object->LocalRotation(), object->LocalScale());
    min = toParent.MultiplyPoint(min);
    max = toParent.MultiplyPoint(max);
  }
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector2 ScrollRect::Excess(const Rect& content) const {
  const Rect opening = Opening().GetRect();
  const Vector2 pivot = Content->Pivot();
  return {
      IsHorizontal ? ExcessAlong(content.x, content.width, opening.x, opening.width, pivot.x) : 0,
      IsVertical ? ExcessAlong(content.y, content.height, opening.y, opening.height, pivot.y) : 0};
}

Vector2 ScrollRect::NormalizedPosition() const {
  if (!Content) return {0, 1};
  const Rect content = ContentArea();
  const Rect opening = Opening().GetRect();
  const float hiddenX = content.width - opening.width, hiddenY = content.height - opening.height;
  // The share of the hidden length that lies before the opening. Content of 300 that starts 50
  // below an opening of 100 gives 50 / 200 = 0.25. If nothing is hidden, it counts as left and
  // top.
  return {hiddenX <= 0 ? 0 : (opening.x - content.x) / hiddenX,
          hiddenY <= 0 ? 1 : (opening.y - content.y) / hiddenY};
}

void ScrollRect::SetNormalizedPosition(Vector2 position) {
  if (!Content) return;
  RebuildLayout(*Content);  // rows may have been added in this frame
  const Rect content = ContentArea();
  const Rect opening = Opening().GetRect();
  const Vector2 hidden{std::max(content.width - opening.width, 0.0f),
                       std::max(content.height - opening.height, 0.0f)};
  StopMovement();
  MoveContent(opening.Min() - Scale(hidden, position) - content.Min());
  // Content that fits has just been put at the lower left. On such an axis the excess moves it to
  // where its pivot lets it rest.
  const Vector2 excess = Excess(ContentArea());
  MoveContent({hidden.x > 0 ? 0 : excess.x, hidden.y > 0 ? 0 : excess.y});
}

void ScrollRect::SetHorizontalPosition(float position) {
  SetNormalizedPosition({position, VerticalPosition()});
}

void ScrollRect::SetVerticalPosition(float position) {
  SetNormalizedPosition({HorizontalPosition(), position});
}

void ScrollRect::MoveContent(Vector2 way) {
  Content->SetAnchoredPosition(Content->AnchoredPosition() + way);
}

bool ScrollRect::Wants(const PointerEvent& event) const {
  const Vector2 way = event.Position - event.PressPosition;
  // The longer direction decides whether this view takes the drag. A tie counts as vertical.
  return std::fabs(way.x) > std::fabs(way.y) ? IsHorizontal : IsVertical;
}

void ScrollRect::OnPointerEnter(PointerEvent& event) {
  // A finger on gliding content holds it, and the speed is measured from this moment.
  StopMovement();
  m_MeasuredAt = event.Time;
}

void ScrollRect::OnDragBegin(PointerEvent& event) {
  // m_Finger is not set for a drag that is passed on, so OnDrag and OnDragEnd pass on the rest of
  // it too.
  if (!Content || !Wants(event)) {
    Pointers::PassOn(*this, HookDrag, &Component::OnDragBegin, event);
    return;
  }
  // The finger may have gone far in the frame in which this becomes a drag.
  const float before =
      Pointers::Current().DragMillimetres * Window::Current().PixelsPerMillimetre();
  // Leaves out the distance that was needed to become a drag, so that the content does not jump by
  // it. If that is 25 pixels and the finger is already 80 away, the content follows by 55.
  const Vector2 start = MoveTowards(event.PressPosition, event.Position, before);
  if (!Opening().ScreenToLocal(start, m_DragStart)) return;
  // If another finger was dragging, this one takes over from it.
  m_Finger = event.FingerId;
  m_ContentStart = Content->AnchoredPosition();
}

void ScrollRect::OnDrag(PointerEvent& event) {
  if (event.FingerId != m_Finger) {
    return Pointers::PassOn(*this, HookDrag, &Component::OnDrag, event);
  }
  Vector2 point;
  if (!Content || !Opening().ScreenToLocal(event.Position, point)) return;
  // Computed from the start of the drag and not added up from event to event, so the content is
  // under the finger again when it returns from beyond the end.
  Vector2 way = m_ContentStart + point - m_DragStart - Content->AnchoredPosition();
  if (!IsHorizontal) way.x = 0;
  if (!IsVertical) way.y = 0;
  if (MovementType != Movement::Free) {
    Rect moved = ContentArea();
    moved.x += way.x;
    moved.y += way.y;
    const Vector2 excess = Excess(moved);
    // Adding the whole excess stops the content at its end. Elastic gives part of it back: 100 too
    // far in an opening of 100 leaves a gap of about 35.
    way += excess;
    if (MovementType == Movement::Elastic) {
      const Vector2 room = Opening().Size();
      way -= {Yield(excess.x, room.x), Yield(excess.y, room.y)};
    }
  }
  MoveContent(way);
  // Weighted by time, so that the speed does not depend on the number of frames.
  const auto seconds = float(event.Time - m_MeasuredAt);
  if (!HasInertia || seconds <= 0) return;
  const float weight = 1 - std::exp(-seconds * SpeedFollows);
  // The older speed fades by as much as the new one gains. After 0.1 seconds the new one has a
  // weight of 0.63.
  m_Velocity = SpeedAt(event.Time) + way / seconds * weight;
  m_MeasuredAt = event.Time;
}

Vector2 ScrollRect::SpeedAt(double time) const {
  // The exponent is negative for later times, so a finger that rests fades the speed. After 0.3
  // seconds about 5 percent is left.
  return m_Velocity * std::exp(float(m_MeasuredAt - time) * SpeedFollows);
}

void ScrollRect::OnDragEnd(PointerEvent& event) {
  if (event.FingerId != m_Finger) {
    return Pointers::PassOn(*this, HookDrag, &Component::OnDragEnd, event);
  }
  m_Finger = -1;
  // A drag that ended in a rest therefore hardly glides on.
  m_Velocity = SpeedAt(event.Time);
  m_MeasuredAt = event.Time;
}

void ScrollRect::OnWheel(PointerEvent& event) {
  if (!Content) return;
  const float way = event.WheelSteps * WheelStep;
  StopMovement();
  // Positive steps move the content down, which shows what is above. A view that is only
  // horizontal moves it to the right.
  MoveContent(IsVertical ? Vector2(0, -way) : Vector2(way, 0));
  if (MovementType != Movement::Free) MoveContent(Excess(ContentArea()));
}

void ScrollRect::OnLateUpdate() {
  if (!Content) return;
  if (!IsDragging()) MoveByItself(Time::UnscaledDelta());

  const Rect content = ContentArea();
  const Vector2 opening = Opening().Size();
  if (content == m_LastContent && opening == m_LastOpening) return;
  // The first measurement is no change, so it raises no event.
  const bool isFirst = m_LastOpening == Vector2();
  m_LastContent = content;
  m_LastOpening = opening;
  if (!isFirst) OnChange(NormalizedPosition());
}

void ScrollRect::MoveByItself(float seconds) {
  const Vector2 excess = MovementType == Movement::Free ? Vector2() : Excess(ContentArea());
  // Going back to the end comes before gliding, and the remaining speed is dropped.
  if (!(excess == Vector2())) {
    StopMovement();
    // Closer than half a unit it goes the whole way, because a share of the rest would never
    // arrive.
    const bool isNear = excess.LengthSquared() < 0.25f;
    const float share =
        MovementType == Movement::Clamped || isNear ? 1 : 1 - std::exp(-seconds * SpringBack);
    MoveContent(excess * share);
    return;
  }
  if (m_Velocity == Vector2()) return;
  const Vector2 before = m_Velocity;
  m_Velocity *= std::pow(SpeedKept, seconds);
  // The exact way under this decay, whatever the length of the frame. A speed of 1000 falls to 135
  // in a second, which gives 865 / 2.0 or about 432 units.
  MoveContent((before - m_Velocity) / -std::log(SpeedKept));
  if (m_Velocity.Length() < LeastSpeed) StopMovement();
}

}  // namespace engine
