/*
 * Computes the rectangle from the anchors, the pivot and the rectangle of the nearest element
 * above. Nothing is pushed down to children: GetRect computes when asked and keeps the result
 * until the object's placement version changes. Setters therefore have to call Changed after they
 * write a value. Place turns the values into the position of the object, and MoveTo turns a
 * position back into AnchoredPosition.
 */
#include "engine/ui/RectTransform.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Canvas.h"

namespace engine {

REGISTER_CLASS(RectTransform, "Engine.RectTransform");

namespace {

constexpr Vector2 LerpBoth(Vector2 from, Vector2 to, Vector2 t) {
  return {LerpUnclamped(from.x, to.x, t.x), LerpUnclamped(from.y, to.y, t.y)};
}

}  // namespace

RectTransform& RectOf(Object& object) {
  if (RectTransform* rect = FindRect(object)) return *rect;
  // Read before the rectangle is added, because from then on the rectangle determines the
  // position.
  const Vector3 place = object.LocalPosition();
  RectTransform& rect = *object.AddComponent<RectTransform>();
  rect.Stretch();
  // At the origin nothing is set, so that the element covers its parent exactly.
  if (!(place == Vector3())) object.SetLocalPosition(place);
  return rect;
}

RectTransform* FindRect(const Object& object) {
  return static_cast<RectTransform*>(object.GetPlacer());  // there is no other kind of placer
}

Rect RectTransform::GetRect() const {
  const Object& object = GetObject();
  // Valid as long as the placement version is the one noted at the last computation.
  if (m_HasRect && m_RectVersion == object.PlacementVersion()) return m_Rect;
  const Vector2 size = Scale(ParentRect().Size(), m_AnchorMax - m_AnchorMin) + m_SizeDelta;
  // The pivot is the origin. With a size of 200 by 80 and the pivot 1,0, the rectangle reaches
  // from -200 to 0 and from 0 to 80.
  m_Rect = {-Scale(size, m_Pivot), size};
  object.LocalToWorld();  // needed, because changes are only counted after a reading
  m_RectVersion = object.PlacementVersion();
  m_HasRect = true;
  return m_Rect;
}

void RectTransform::SetSize(Vector2 size) {
  // Takes away what the anchors already span. In a parent 400 wide with anchors 0 and 1, a width
  // of 300 gives a delta of -100.
  SetSizeDelta(size - Scale(ParentRect().Size(), m_AnchorMax - m_AnchorMin));
}

void RectTransform::SetWidth(float width) {
  SetSize({width, Height()});
}

void RectTransform::SetHeight(float height) {
  SetSize({Width(), height});
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
  // Equal values end here, so that setting them again does not count as a change.
  if (min == m_AnchorMin && max == m_AnchorMax) return;
  m_AnchorMin = min;
  m_AnchorMax = max;
  Changed();
}

void RectTransform::SetPivot(Vector2 pivot) {
  if (pivot == m_Pivot) return;
  m_Pivot = pivot;
  Changed();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
  if (position == m_AnchoredPosition) return;
  m_AnchoredPosition = position;
  Changed();
}

void RectTransform::SetSizeDelta(Vector2 delta) {
  if (delta == m_SizeDelta) return;
  m_SizeDelta = delta;
  Changed();
}

Vector2 RectTransform::OffsetMin() const {
  // With position 20, delta 100 and pivot 0.5, the offsets are -30 and 70.
  return m_AnchoredPosition - Scale(m_SizeDelta, m_Pivot);
}

Vector2 RectTransform::OffsetMax() const {
  return m_AnchoredPosition + Scale(m_SizeDelta, Vector2::One - m_Pivot);
}

void RectTransform::SetOffsetMin(Vector2 offset) {
  // The opposite offset is read before anything changes, because it must stay in place. With
  // offsets of -30 and 70, setting the lower one to -10 gives delta 80 and position 30, and the
  // upper one is still 70.
  const Vector2 max = OffsetMax();
  m_SizeDelta = max - offset;
  m_AnchoredPosition = offset + Scale(m_SizeDelta, m_Pivot);
  Changed();
}

void RectTransform::SetOffsetMax(Vector2 offset) {
  const Vector2 min = OffsetMin();
  m_SizeDelta = offset - min;
  m_AnchoredPosition = min + Scale(m_SizeDelta, m_Pivot);
  Changed();
}

void RectTransform::Stretch() {
  m_AnchorMin = {0, 0};
  m_AnchorMax = {1, 1};
  // With both at zero the element covers the parent whatever its pivot is, so the pivot is left
  // alone.
  m_AnchoredPosition = m_SizeDelta = {};
  Changed();
}

// The depth is not copied.
void RectTransform::CopyFrom(const RectTransform& other) {
  m_AnchorMin = other.m_AnchorMin;
  m_AnchorMax = other.m_AnchorMax;
  m_Pivot = other.m_Pivot;
  m_AnchoredPosition = other.m_AnchoredPosition;
  m_SizeDelta = other.m_SizeDelta;
  Changed();
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
  const Rect rect = GetRect();
  const Vector2 min = rect.Min(), max = rect.Max();
  const Matrix4& world = GetObject().LocalToWorld();
  return {world.MultiplyPoint({min.x, min.y, 0}), world.MultiplyPoint({min.x, max.y, 0}),
          world.MultiplyPoint({max.x, max.y, 0}), world.MultiplyPoint({max.x, min.y, 0})};
}

Ref<Canvas> RectTransform::GetCanvas() const {
  Ref<Canvas> outermost;
  // Starts at the object itself and goes on to the root, so the last canvas found is the
  // outermost.
  for (Ref<Object> object = &GetObject(); object; object = object->Parent()) {
    if (const Ref<Canvas> canvas = object->GetComponent<Canvas>()) outermost = canvas;
  }
  return outermost;
}

bool RectTransform::ScreenToLocal(Vector2 screenPoint, Vector2& localPoint) const {
  const Ref<Canvas> canvas = GetCanvas();
  // Without a canvas, pixels are taken as world coordinates. On failure localPoint is not written.
  Vector3 world{screenPoint.x, screenPoint.y, 0};
  if (canvas && !canvas->ScreenToWorld(screenPoint, world)) return false;
  const Vector3 local = GetObject().ToLocal(world);
  localPoint = {local.x, local.y};
  return true;
}

bool RectTransform::Contains(Vector2 screenPoint) const {
  Vector2 local;
  return ScreenToLocal(screenPoint, local) && GetRect().Contains(local);
}

void RectTransform::Place() {
  const Vector2 position = AnchorPoint() + m_AnchoredPosition;
  GetObject().PlaceAt({position.x, position.y, m_Depth});
}

void RectTransform::MoveTo(const Vector3& localPosition) {
  // The reverse of Place. The anchors and the size stay, so only the offset and the depth take up
  // the move.
  m_AnchoredPosition = Vector2(localPosition.x, localPosition.y) - AnchorPoint();
  m_Depth = localPosition.z;
}

// An object without a rectangle fills its parent, and gets one once it is drawn.
Rect RectTransform::ParentRect() const {
  for (const Object* above = GetObject().Parent().Get(); above; above = above->Parent().Get()) {
    if (const RectTransform* rect = FindRect(*above)) return rect->GetRect();
  }
  // Without an element above, the parent has no size. The anchors then add nothing, and the size
  // is just SizeDelta.
  return {};
}

Vector2 RectTransform::AnchorPoint() const {
  const Rect parent = ParentRect();
  // The pivot chooses the point between the anchors. In a parent from -200 to 200 with anchors 0.5
  // and 1, a pivot of 0.5 gives 0.75 of the width, which is 100.
  return parent.Min() + Scale(parent.Size(), LerpBoth(m_AnchorMin, m_AnchorMax, m_Pivot));
}

}  // namespace engine
