#pragma once

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class RectTransform;

// Shows which part of something long is seen, and moves it.
class ScrollBar : public Selectable {
 public:
  Ref<RectTransform> Handle;
  bool IsVertical = true;
  BoundEvent<float> OnChange;  // moved by a finger

  // Both 0..1: where the seen part stands (1: at the top or right end), and how much it is.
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
