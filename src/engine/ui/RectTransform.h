#pragma once

#include <array>

#include "engine/core/Object.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Canvas;

// The rectangle of an interface element. Its two anchors are points of the parent's rectangle, from
// 0,0 (lower left) to 1,1 (upper right). The size is the distance between the anchors plus
// SizeDelta. AnchoredPosition is the offset of the pivot from the anchors. All values are always up
// to date. Setting the position of the object changes the rectangle, and vice versa.
class RectTransform : public Component, public Placer {
 public:
  // The rectangle relative to the pivot.
  Rect GetRect() const;
  Vector2 Size() const { return GetRect().Size(); }
  float Width() const { return GetRect().width; }
  float Height() const { return GetRect().height; }
  // These do not change the anchors.
  void SetSize(Vector2 size);
  void SetWidth(float width);
  void SetHeight(float height);

  Vector2 AnchorMin() const { return m_AnchorMin; }
  Vector2 AnchorMax() const { return m_AnchorMax; }
  Vector2 Pivot() const { return m_Pivot; }
  Vector2 AnchoredPosition() const { return m_AnchoredPosition; }
  Vector2 SizeDelta() const { return m_SizeDelta; }
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot);
  void SetAnchoredPosition(Vector2 position);
  void SetSizeDelta(Vector2 delta);
  // The offsets from the lower left anchor to the lower left corner, and from the upper right
  // anchor to the upper right corner.
  Vector2 OffsetMin() const;
  Vector2 OffsetMax() const;
  void SetOffsetMin(Vector2 offset);
  void SetOffsetMax(Vector2 offset);
  // Makes the element cover its parent.
  void Stretch();
  // Copies all values above from another rectangle.
  void CopyFrom(const RectTransform& other);

  // The corners in this order: lower left, upper left, upper right, lower right.
  std::array<Vector3, 4> WorldCorners() const;
  // The canvas that draws the element. None if it is outside of any canvas.
  Ref<Canvas> GetCanvas() const;
  // Converts a point of the screen, in pixels, to a point relative to the pivot. False if the
  // canvas is in the world and its camera does not see the point.
  bool ScreenToLocal(Vector2 screenPoint, Vector2& localPoint) const;
  bool Contains(Vector2 screenPoint) const;

  void Place() override;
  void MoveTo(const Vector3& localPosition) override;
  void OnAnimated() override { Changed(); }

  FIELDS(m_AnchorMin, m_AnchorMax, m_Pivot, m_AnchoredPosition, m_SizeDelta)

 private:
  void Changed() { GetObject().PlacementChanged(); }
  Rect ParentRect() const;
  Vector2 AnchorPoint() const;

  Vector2 m_AnchorMin{0.5f, 0.5f};
  Vector2 m_AnchorMax{0.5f, 0.5f};
  Vector2 m_Pivot{0.5f, 0.5f};
  Vector2 m_AnchoredPosition;
  Vector2 m_SizeDelta{100, 100};
  float m_Depth = 0;

  mutable Rect m_Rect;
  mutable uint32_t m_RectVersion = 0;
  mutable bool m_HasRect = false;
};

// The rectangle of the object. If there is none, one is added: it covers the parent, or keeps the
// position that the object has.
RectTransform& RectOf(Object& object);
// None if the object is no interface element.
RectTransform* FindRect(const Object& object);

}  // namespace engine
