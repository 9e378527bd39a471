/*
 * Holds what layout groups share: which children take part, how the content is aligned and how a
 * child is placed. Both axes count from the left or top edge, and the conversion to upward y
 * happens here.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"

namespace engine {

void LayoutGroup::AddLook(Look& look) const {
  look.Add(Vector2(Padding.x, Padding.y)).Add(Vector2(Padding.z, Padding.w));
  look.Add(ChildAlignment).Add(ControlsWidth).Add(ControlsHeight);
}

bool LayoutGroup::TakesPart(const UiNode& node) {
  return node.Wishes == nullptr || !node.Wishes->IgnoresLayout;
}

float LayoutGroup::Align(int axis) const {
  const Vector2 point = PointOf(ChildAlignment);
  return axis == 0 ? point.x : 1 - point.y;
}

float LayoutGroup::SizeOf(const UiNode& node, int axis) {
  const Vector2 size = node.Rect->Size();
  return axis == 0 ? size.x : size.y;
}

// Changes one axis and keeps the other. The anchors move to the group's edge, so the position
// counts from there to the pivot: distance 10, size 100 and pivot 0.5 give x 60, or y -60.
void LayoutGroup::PlaceChild(const UiNode& child, int axis, float distance, float size) {
  RectTransform& rect = *child.Rect;
  Vector2 min = rect.AnchorMin(), max = rect.AnchorMax();
  Vector2 delta = rect.SizeDelta(), position = rect.AnchoredPosition();
  const Vector2 pivot = rect.Pivot();
  if (axis == 0) {
    min.x = max.x = 0;
    delta.x = size;
    position.x = distance + size * pivot.x;
  } else {
    min.y = max.y = 1;
    delta.y = size;
    position.y = -distance - size * (1 - pivot.y);
  }
  rect.SetAnchors(min, max);
  rect.SetSizeDelta(delta);
  rect.SetAnchoredPosition(position);
}

}  // namespace engine
