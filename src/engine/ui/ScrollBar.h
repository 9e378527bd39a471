#pragma once

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class RectTransform;

// Shows which part of a long content is visible, and scrolls it.
class ScrollBar : public Selectable {
 public:
  Ref<RectTransform> Handle;
  bool IsVertical = true;
  BoundEvent<float> OnChange;  // raised when the player has moved it

  // Both are from 0 to 1. The position is 1 at the top or right end. The share is the visible part.
  void Show(float position, float share);

  void OnCreate() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDragBegin(PointerEvent&) override {}
  void OnDrag(PointerEvent& event) override;

  FIELDS(BASE(Selectable), Handle, IsVertical, OnChange)

 private:
  float m_Position = 1;
  float m_Share = 1;
};

}  // namespace engine
