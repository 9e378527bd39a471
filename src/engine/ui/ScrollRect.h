#pragma once

#include "engine/math/Rect.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Scrolls a large content in a smaller visible area, with fingers, the wheel or code. The rest of
// the content is hidden.
class ScrollRect : public Component {
 public:
  // What happens beyond the ends of the content: it springs back, it stops, or it moves freely.
  MEMBER_ENUM(Movement, uint8_t, Elastic, Clamped, Free);

  Ref<RectTransform> Content;
  Ref<RectTransform> Viewport;  // visible area; none: this element
  bool IsHorizontal = false;
  bool IsVertical = true;
  Movement MovementType = Movement::Elastic;
  bool HasInertia = true;
  BoundEvent<Vector2> OnChange;  // new normalised position

  // From 0 to 1: x from left to right, y from bottom to top.
  Vector2 NormalizedPosition() const;
  void SetNormalizedPosition(Vector2 position);
  float HorizontalPosition() const { return NormalizedPosition().x; }
  float VerticalPosition() const { return NormalizedPosition().y; }
  void SetHorizontalPosition(float position);
  void SetVerticalPosition(float position);
  void StopMovement() { m_Velocity = {}; }
  // The speed with which a finger lets go at this moment. It is lower if the finger has rested.
  Vector2 SpeedAt(double time) const;
  bool IsDragging() const { return m_Finger >= 0; }
  // Whether the drag is in a direction in which this scrolls. Other drags go to a surrounding
  // scroll view.
  bool Wants(const PointerEvent& event) const;

  void OnCreate() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  // A touch anywhere inside stops the movement.
  void OnPointerEnter(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnWheel(PointerEvent& event) override;

  FIELDS(Content, Viewport, IsHorizontal, IsVertical, MovementType, HasInertia, OnChange)

 private:
  RectTransform& Opening() const;
  // The rectangle of the content, in units of the visible area.
  Rect ContentArea() const;
  // By how much the content must move so that it fills the visible area again.
  Vector2 Excess(const Rect& content) const;
  void MoveContent(Vector2 way);
  void MoveByItself(float seconds);

  int m_Finger = -1;  // finger that drags; -1: none
  Vector2 m_DragStart;
  Vector2 m_ContentStart;
  Vector2 m_Velocity;       // units per second
  double m_MeasuredAt = 0;  // when the speed was measured last
  Rect m_LastContent;
  Vector2 m_LastOpening;
};

}  // namespace engine
