#pragma once

#include "engine/math/Rect.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

class ScrollBar;

// Lets a finger, the wheel or code move a large content behind a smaller opening. What it does not
// scroll is cut off at its rectangle.
class ScrollRect : public Component {
 public:
  // Beyond its ends the content springs back, stops at once, or goes on.
  MEMBER_ENUM(Movement, uint8_t, Elastic, Clamped, Free);

  Ref<RectTransform> Content;
  Ref<RectTransform> Viewport;  // none: this element
  bool IsHorizontal = false;
  bool IsVertical = true;
  Movement MovementType = Movement::Elastic;
  bool HasInertia = true;
  Ref<ScrollBar> HorizontalBar;
  Ref<ScrollBar> VerticalBar;
  BoundEvent<Vector2> OnChange;  // the normalised position, when it has moved

  // 0..1: the left end to the right one, the bottom (0) to the top (1).
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 position);
  float HorizontalPosition() const { return NormalizedPosition().x; }
  float VerticalPosition() const { return NormalizedPosition().y; }
  void SetHorizontalPosition(float position);
  void SetVerticalPosition(float position);
  void StopMovement() { m_Velocity = {}; }
  Vector2 Velocity() const { return m_Velocity; }  // units a second
  void SetVelocity(Vector2 velocity) { m_Velocity = velocity; }
  bool IsDragging() const { return m_Finger >= 0; }
  // Whether this drag goes the way that it scrolls; others are for the scroll view around it.
  bool Wants(const PointerEvent& event) const;

  void OnCreate() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  // A finger that comes down anywhere inside holds it.
  void OnPointerEnter(PointerEvent&) override { StopMovement(); }
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnWheel(PointerEvent& event) override;

  FIELDS(Content, Viewport, IsHorizontal, IsVertical, MovementType, HasInertia, HorizontalBar,
         VerticalBar, OnChange)

 private:
  RectTransform& Opening() const;
  // The content's area, in units of the opening.
  Rect ContentArea() const;
  // How far the content has to move to fill the opening again.
  Vector2 Excess(const Rect& content) const;
  void MoveContent(Vector2 way);
  void MoveByItself(float seconds);

  int m_Finger = -1;  // that drags
  Vector2 m_DragStart;
  Vector2 m_ContentStart;
  Vector2 m_Velocity;
  Vector2 m_LastPosition;
  Rect m_LastContent;
  Vector2 m_LastOpening;
};

}  // namespace engine
