#pragma once

#include <array>

#include "engine/core/Object.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Fields.h"

namespace engine {

class Canvas;

// The rectangle of an interface element. Its anchors hold two corners to places of the parent's
// rectangle (0,0 lower left to 1,1 upper right); its size is what the anchors span plus SizeDelta,
// and its pivot stands AnchoredPosition away from the anchors. What it tells is up to date at any
// time, and the object's position works both ways.
class RectTransform : public Component, public Placer {
 public:
  // The laid-out area, seen from the pivot.
  Rect GetRect() const;
  Vector2 Size() const { return GetRect().Size(); }
  float Width() const { return GetRect().width; }
  float Height() const { return GetRect().height; }
  // These keep the anchors.
  void SetSize(Vector2 size);
  void SetWidth(float width);
  void SetHeight(float height);

  Vector2 AnchorMin() const { return m_AnchorMin; }
  Vector2 AnchorMax() const { return m_AnchorMax; }
  Vector2 Pivot() const { return m_Pivot; }
  Vector2 AnchoredPosition() const { return m_AnchoredPosition; }
  Vector2 SizeDelta() const { return m_SizeDelta; }
  void SetAnchorMin(Vector2 anchor);
  void SetAnchorMax(Vector2 anchor);
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 pivot);
  void SetAnchoredPosition(Vector2 position);
  void SetSizeDelta(Vector2 delta);
  // From the lower left anchor to the lower left corner, and the same at the upper right.
  Vector2 OffsetMin() const;
  Vector2 OffsetMax() const;
  void SetOffsetMin(Vector2 offset);
  void SetOffsetMax(Vector2 offset);
  // Covers the parent.
  void Stretch();
  // All of the above from another rectangle.
  void CopyFrom(const RectTransform& other);

  // Lower left, upper left, upper right, lower right.
  std::array<Vector3, 4> WorldCorners() const;
  // The canvas that it is drawn on; none outside of all.
  Ref<Canvas> GetCanvas() const;
  // A point of the screen, in pixels, as seen from the pivot. False where the camera of a canvas in
  // the world cannot see the point on it.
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

// The object's rectangle. Where there is none yet, one is added that covers the parent, or stands
// where the object has been placed.
RectTransform& RectOf(Object& object);
// None for an object that is no interface element.
RectTransform* FindRect(const Object& object);

}  // namespace engine
