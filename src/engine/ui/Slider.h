#pragma once

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class RectTransform;

// Lets the player drag a knob to choose a value between two limits. Without a graphic of its own it
// uses the theme's look.
class Slider : public Selectable {
 public:
  Ref<RectTransform> Fill;  // from the left end to the value
  Ref<RectTransform> Knob;  // at the value
  bool IsWhole = false;     // only integers
  // Raised at once, and only if the value has changed.
  BoundEvent<float> OnChange;

  float Value() const { return m_Value; }
  void SetValue(float value) { Set(value, true); }
  void SetSilently(float value) { Set(value, false); }
  float Min() const { return m_Min; }
  void SetMax(float max);
  // The position between both limits, from 0 to 1.
  float NormalizedValue() const { return InverseLerp(m_Min, m_Max, m_Value); }

  void OnCreate() override;
  void OnAnimated() override { ShowValue(); }
  void OnUpdate() override { ShowValue(); }  // the width may have changed
  void OnPointerDown(PointerEvent& event) override;
  void OnDragBegin(PointerEvent&) override {}
  void OnDrag(PointerEvent& event) override;

  FIELDS(BASE(Selectable), m_Min, m_Max, m_Value, IsWhole, Fill, Knob, OnChange)
  OPERATIONS(&Slider::SetValue)

 private:
  void Set(float value, bool tells);
  void Follow(const PointerEvent& event);
  void ShowValue();

  float m_Min = 0;
  float m_Max = 1;
  float m_Value = 0;
};

}  // namespace engine
